#include "game/modes/treasure/TreasureIslandFile.h"

#include "engine/Log.h"
#include "engine/files/BinaryReader.h"
#include "engine/files/BinaryWriter.h"
#include "engine/files/SafeFile.h"
#include "game/core/SavedFiles.h"

namespace quillmoor {

using namespace engine;

namespace {

SafeFile File() {
  return {SavedFiles::Folder(), "TreasureIslandSaveData.qmr"};
}

}  // namespace

std::optional<SavedTreasureIsland> TreasureIslandFile::Read() {
  SafeFile file = File();
  const auto bytes = file.Read();
  if (!bytes) return std::nullopt;
  BinaryReader reader(*bytes);
  const std::string text = reader.Read<std::string>();
  SavedTreasureIsland saved;
  if (reader.IsWhole() && FromJson(text, saved) && saved.IsValid()) return saved;
  Log::Error("[TreasureIsland] Error loading data: the file is damaged, and a new run begins.");
  if (const FileResult aside = file.SetAside("it contains no valid run"); !aside) Log::Error(aside.problem);
  return std::nullopt;
}

void TreasureIslandFile::Write(const SavedTreasureIsland& saved) {
  BinaryWriter writer;
  writer.Write(ToJson(saved));
  if (const FileResult written = File().Write(writer.Bytes()); !written)
    Log::Warning("[TreasureIsland] Could not save the run; it stays in memory until the next save. " +
                 written.problem);
}

void TreasureIslandFile::Delete() {
  if (const FileResult deleted = File().Delete(); !deleted)
    Log::Warning("[TreasureIsland] " + deleted.problem);
}

}  // namespace quillmoor
