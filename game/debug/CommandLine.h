#pragma once

#include <string>
#include <vector>

namespace quillmoor {

/// What a developer can ask the program for: to play, to save pictures of its screens, to measure itself.
class CommandLine {
 public:
  explicit CommandLine(std::vector<std::string> options) : _options(std::move(options)) {}
  /// The program's result: 0 when all went well.
  int Run();

 private:
  /// The value behind an option; empty without one.
  std::string ValueOf(const std::string& option) const;
  /// 0 without one.
  int NumberOf(const std::string& option) const;
  bool Has(const std::string& option) const;
  int Refuse(const std::string& option) const;
  int RunOptions();
  int SavePictures(const std::string& folder) const;
  int Serve() const;
  int BeginEvent() const;
  int Play() const;
  int Check() const;
  std::vector<std::string> _options;
};

}  // namespace quillmoor
