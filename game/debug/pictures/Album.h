#pragma once

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/app/App.h"

namespace quillmoor {

/// Opens the screens of the game one after another and saves what they show, for developers and for the eyes
/// of a designer. Each feature adds its pictures in a file of this folder:
///
///     static const Album::Pictures kPictures({{"settings", [](Album& album) { album.OpenSettings(); }}});
class Album {
 public:
  struct Page {
    /// Also the picture's file name.
    std::string name;
    std::function<void(Album&)> open;
  };
  /// Adds pages when the program starts.
  struct Pictures {
    explicit Pictures(const std::vector<Page>& pages);
  };
  struct Choice {
    /// Parts of names, parted by commas; all pages when empty.
    std::string names;
    glm::ivec2 size{1080, 1920};
    /// The strip of advertising shows wherever a screen has room for it.
    bool hasBanner = false;
    /// One of so many shares of the pages, where several walks go side by side.
    size_t share = 0, shares = 1;
  };
  /// The program's result: 0 when all pictures are saved.
  static int Save(const std::filesystem::path& folder, const Choice& choice);
  /// Opens the same pages without a picture, which needs no way to draw, and tells which buttons do not
  /// answer.
  static std::vector<std::string> FindDeadButtons(const Choice& choice);

  // What a page can do before its picture is taken.
  void Wait(float seconds);
  /// A player with everything that is saved, as only the whole game has one.
  void StartPlayer();
  /// With all that the delivered game switches on; other pages have the built-in values.
  void UseDeliveredConfiguration();
  /// A lesson would stand over whatever a page opens, so only those that show one ask for it.
  void OpenMenu(int level, bool hasLessons = false);
  void OpenLevel(int number);
  /// By its file's name, with the same board each time.
  void OpenStage(const std::string& stage);
  /// Taps the first blocks that can go.
  void Tap(int count);
  /// One more picture of the same page, with this behind its name.
  void SaveMoment(const std::string& moment);
  /// What shows now becomes a part of the page's picture: small, side by side with the other parts.
  void AddPart();

 private:
  /// Without a folder nothing is drawn.
  Album(std::filesystem::path folder, const Choice& choice);
  ~Album();
  void SavePage(const Page& page);
  void SavePicture(const std::string& name);
  /// Notes which texts nobody could read in it and which buttons do not answer, each once.
  void LookAt(const std::string& name);
  void Clear(const engine::Scene& scene);
  void ShowBanner();
  void HideBanner();
  bool IsBlind() const { return _folder.empty(); }

  engine::App _app;
  std::filesystem::path _folder;
  std::filesystem::path _savedGame;  // of this run alone
  std::string _page;
  std::vector<engine::Picture> _parts;
  std::vector<std::string> _faults;
  std::set<std::string> _known;
  bool _hasBanner, _isSaved = true;
};

}  // namespace quillmoor
