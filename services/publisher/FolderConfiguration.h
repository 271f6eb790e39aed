#pragma once

#include "engine/Record.h"
#include "engine/files/SafeFile.h"
#include "services/publisher/PlayerTargets.h"
#include "services/publisher/RemoteConfiguration.h"
#include "services/publisher/Trouble.h"

namespace services {

/// Reads the remote configuration from a folder: "LivesRemoteConfig.json" holds the values of that class, an
/// array in it a whole list, and "player.json" the configuration's id, the player's segments and what a
/// "tester" has chosen.
class FolderConfiguration : public RemoteConfiguration, public PlayerTargets {
 public:
  /// What the folder lacks comes from the other one, if there is one. With a file, the values of the last
  /// fetch count until the next one, so that a player without a network keeps what the publisher has switched
  /// on. Before the very first fetch the other folder counts alone: whoever begins without a network plays
  /// the same game.
  explicit FolderConfiguration(std::string folder, std::string otherwise = {},
                               std::optional<engine::SafeFile> kept = {});

  engine::Task<bool> Fetch() override;
  std::optional<std::string> Item(const std::string& className) const override;
  std::vector<std::string> Items(const std::string& className) const override;
  std::string ConfigurationId() const override { return _values.id; }
  std::vector<std::string> Segments() const override { return _values.segments; }

  std::map<std::string, std::string> SentTargets() const override { return sentTargets; }
  TesterChoice Tester() const override { return _tester; }

  const std::string& Folder() const { return _folder; }
  /// Of all classes for which there is a file.
  std::vector<std::string> Names() const;
  Trouble trouble = Trouble::None;
  /// What the last fetch told about the player.
  std::map<std::string, std::string> sentTargets;

 private:
  struct Values {
    std::string id = "local";
    std::vector<std::string> segments;
    std::map<std::string, std::vector<std::string>> items;
    FIELDS(id, segments, items)
  };
  void ReadFiles(const std::string& folder);
  /// False when there is nothing to go on with.
  bool ReadKept();
  void Keep();

  std::string _folder, _otherwise;
  TesterChoice _tester;
  Values _values;
  std::optional<engine::SafeFile> _kept;
};

}  // namespace services
