#include <fstream>

#include "engine/draw/PictureCache.h"
#include "engine/draw/Renderer.h"
#include "tests/engine/GameTest.h"
#include "tests/engine/files/TemporaryFolder.h"

namespace engine {

namespace {

using Bytes = std::array<uint8_t, 4>;

Picture Plain(int width, int height, Bytes colour) {
  Picture picture{width, height, {}};
  for (int i = 0; i < width * height; ++i)
    picture.points.insert(picture.points.end(), colour.begin(), colour.end());
  return picture;
}

void CutOff(const std::string& file, size_t keptBytes) {
  ASSERT_GT(std::filesystem::file_size(file), keptBytes);
  std::filesystem::resize_file(file, keptBytes);
}

/// Damages the cache file: its first page claims more pixels than it has.
void WidenPage(const std::string& file) {
  std::string bytes = Disk::Device().Read(file).value();
  const size_t width = bytes.find(std::string_view("\x00\x04\x00\x00\x80\x00\x00\x00", 8));
  ASSERT_NE(width, std::string::npos);
  bytes[width + 2] = 1;
  std::ofstream(file, std::ios::binary) << bytes;
}

}  // namespace

/// Tests of the caches that speed up the start: they must never show outdated or broken images.
class PictureCacheTest : public GameTest {
 protected:
  /// Returns the colour in the middle of an image, as it is uploaded to the graphics card.
  static Bytes Shown(PictureCache& pictures, std::string_view name) {
    const PictureAtlas::Piece piece = pictures.atlas.Find(name);
    const Picture page = pictures.atlas.TakePages().at(piece.page).at(0);
    const Vector2 middle = (piece.texture.min + piece.texture.max) * 0.5f;
    const int x = static_cast<int>(middle.x * page.width), y = static_cast<int>((1 - middle.y) * page.height);
    Bytes colour;
    std::copy_n(&page.points.at((size_t{4} * page.width * y) + size_t{4} * x), 4, colour.begin());
    return colour;
  }

  TemporaryFolder folder;
};

TEST_F(PictureCacheTest, CachedImagesOfAllSizesKeepTheirPlacesOnThePages) {
  PictureCache::Wanted wanted;
  std::vector<Bytes> colours;
  for (uint8_t i = 0; i < 24; ++i) {
    colours.push_back({static_cast<uint8_t>(i * 10), static_cast<uint8_t>(255 - i * 10), i, 255});
    const std::string name = std::to_string(i), file = folder.Path() + "/" + name + ".png";
    Plain(40 + i * 20, 500 - i * 20, colours.back()).SavePng(file);
    wanted.pictures.push_back({name, file});
  }
  PictureCache::Load(wanted, SafeFile(folder.Path(), "kept"));
  for (size_t i = 0; i < colours.size(); ++i) {
    PictureCache kept = PictureCache::Load(wanted, SafeFile(folder.Path(), "kept"));
    EXPECT_EQ(Shown(kept, std::to_string(i)), colours[i]) << i;
  }
}

TEST_F(PictureCacheTest, AChangedImageOrADamagedCacheIsPreparedAgain) {
  const Bytes red{255, 0, 0, 255}, blue{0, 0, 255, 255};
  const std::string file = folder.Path() + "/coin.png", kept = folder.Path() + "/kept";
  const PictureCache::Wanted wanted{.pictures = {{"coin", file}}, .faces = file};
  const auto load = [&] { return PictureCache::Load(wanted, SafeFile(folder.Path(), "kept")); };
  Plain(64, 64, red).SavePng(file);
  PictureCache first = load();
  EXPECT_EQ(Shown(first, "coin"), red);

  Plain(64, 48, blue).SavePng(file);
  PictureCache changed = load();
  EXPECT_EQ(Shown(changed, "coin"), blue);
  EXPECT_EQ(changed.faces.at(0).height, 48);

  const size_t whole = std::filesystem::file_size(kept);
  const std::function<void()> damages[] = {[&] { CutOff(kept, 0); }, [&] { CutOff(kept, 200); },
                                           [&] { CutOff(kept, whole - 1); }, [&] { WidenPage(kept); }};
  for (const auto& damage : damages) {
    damage();
    PictureCache again = load();
    EXPECT_EQ(Shown(again, "coin"), blue);
    EXPECT_EQ(again.faces.size(), changed.faces.size());
    EXPECT_EQ(std::filesystem::file_size(kept), whole);
  }
}

TEST_F(PictureCacheTest, AnUnreadableImageIsLoggedAtEveryStart) {
  const std::string file = folder.Path() + "/coin.png";
  std::ofstream(file) << "no picture";
  for (int start = 0; start < 2; ++start) {
    PictureCache::Load({.pictures = {{"coin", file}}}, SafeFile(folder.Path(), "kept"));
    EXPECT_EQ(TakeMessages().size(), 1) << start;
  }
}

TEST_F(PictureCacheTest, CachedShadersDrawTheSameImage) {
  const Mesh box = Mesh::Box(Vector3(1), {1, 0.3f, 0.2f, 1});
  const auto draw = [&] {
    const std::unique_ptr<Window> window = Window::OpenHidden({96, 96});
    Renderer renderer(*window, {.samples = 4, .cacheFolder = folder.Path()});
    Frame frame;
    View view;
    view.lens.place = {0, 0, 3};
    view.lens.area = {{0, 0}, {96, 96}};
    frame.views.push_back(view);
    frame.meshes.push_back({.mesh = &box});
    renderer.Draw(frame);
    return renderer.Read();
  };
  const Picture first = draw();
  EXPECT_GT(first.At(48, 48).r, first.At(48, 48).b + 0.3f);  // the box stands there
  const auto written = std::filesystem::last_write_time(folder.Path() + "/programs");
  EXPECT_EQ(draw().points, first.points);
  EXPECT_EQ(std::filesystem::last_write_time(folder.Path() + "/programs"), written);

  CutOff(folder.Path() + "/programs", 1000);
  EXPECT_EQ(draw().points, first.points);
}

}  // namespace engine
