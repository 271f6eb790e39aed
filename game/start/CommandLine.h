#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quillmoor {

/// What a developer can ask the program for: to play, to save pictures of its screens, to measure itself.
class CommandLine {
 public:
  explicit CommandLine(std::vector<std::string> options) : _options(std::move(options)) {}
  /// The program's result: 0 when all went well.
  int Run() const;

 private:
  struct Option;
  /// All that there are, in the order of the help.
  static const std::vector<Option>& Options();
  static const Option* Find(std::string_view name);
  static std::string Help();
  static int Refuse(const std::string& option);

  bool Has(std::string_view option) const;
  /// What stands behind an option; empty without one.
  std::string ValueOf(std::string_view option) const;
  /// 0 without one.
  int NumberOf(std::string_view option) const;

  int RunOptions() const;
  int SavePictures(const std::string& folder) const;
  int Serve() const;
  int BeginEvent() const;
  int Check() const;
  int Play() const;
  std::vector<std::string> _options;
};

}  // namespace quillmoor
