#include "engine/app/Memory.h"

#include <algorithm>
#include <cerrno>
#include <cstdint>
#include <cstdio>
#include <cstdlib>

#if defined(__GLIBC__) && !__has_feature(address_sanitizer)

#include <fcntl.h>
#include <link.h>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

namespace {

constexpr size_t kLargePage = size_t{2} << 20;
constexpr int kOwnMapping = 1 << 17;

/// Only what nobody can have changed: its pages are read from the library's file again.
int GiveBackCodeOf(dl_phdr_info* library, size_t, void*) {
  const auto page = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE));
  for (int i = 0; i < library->dlpi_phnum; ++i) {
    const auto& part = library->dlpi_phdr[i];
    if (part.p_type != PT_LOAD || (part.p_flags & PF_W)) continue;
    const uintptr_t start = library->dlpi_addr + part.p_vaddr;
    const uintptr_t first = (start + page - 1) / page * page, end = (start + part.p_memsz) / page * page;
    if (end > first) madvise(reinterpret_cast<void*>(first), end - first, MADV_DONTNEED);
  }
  return 0;
}

}  // namespace

// The software renderer gets its buffers here and writes all of each at once, so they come in large pages.
// The rest of a buffer gets one, too, when it nearly fills it.
extern "C" int posix_memalign(void** result, size_t alignment, size_t size) {
  const size_t pages = (size + kLargePage / 4) / kLargePage;
  void* memory = pages > 0 ? memalign(std::max(alignment, kLargePage), std::max(size, pages * kLargePage))
                           : memalign(alignment, size);
  if (!memory) return ENOMEM;
  if (pages > 0) madvise(memory, pages * kLargePage, MADV_HUGEPAGE);
  *result = memory;
  return 0;
}

namespace engine {

void Memory::Prepare() {
  // Else the room of pictures that were only unpacked would stay taken.
  mallopt(M_MMAP_THRESHOLD, kOwnMapping);
  // Threads that prepare pictures would each leave room behind that nobody gives back.
  mallopt(M_ARENA_MAX, 1);
  // What each frame takes anew is not given back in between.
  mallopt(M_TRIM_THRESHOLD, 1 << 25);
}

void Memory::TakeRoomForFrames() {
  constexpr int kRoom = 12 << 20, kUsualPad = 1 << 17;
  mallopt(M_TOP_PAD, kRoom);
  const auto start = reinterpret_cast<uintptr_t>(sbrk(0));
  // The heap grows by the room as soon as something does not fit any more.
  void* volatile pieces[4];  // volatile, or the compiler would leave them out
  for (void* volatile& piece : pieces) piece = malloc(kOwnMapping - 64);
  const auto end = reinterpret_cast<uintptr_t>(sbrk(0));
  for (void* piece : pieces) free(piece);
  mallopt(M_TOP_PAD, kUsualPad);
  const uintptr_t first = (start + kLargePage - 1) / kLargePage * kLargePage;
  if (end > first) madvise(reinterpret_cast<void*>(first), end - first, MADV_HUGEPAGE);
}

void Memory::GiveBackCode() {
  dl_iterate_phdr(&GiveBackCodeOf, nullptr);
}

bool Memory::HoldsMuchCode() {
  constexpr long kMuch = 32 << 20;
  char text[128] = {};
  const int file = open("/proc/self/statm", O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  const ssize_t length = read(file, text, sizeof(text) - 1);
  close(file);
  long all = 0, resident = 0, fromFiles = 0;
  return length > 0 && std::sscanf(text, "%ld %ld %ld", &all, &resident, &fromFiles) == 3 &&
         fromFiles * sysconf(_SC_PAGESIZE) > kMuch;
}

void Memory::GiveBackLeftovers() {
  malloc_trim(0);
}

}  // namespace engine

#else

namespace engine {
void Memory::Prepare() {}
void Memory::TakeRoomForFrames() {}
void Memory::GiveBackCode() {}
bool Memory::HoldsMuchCode() {
  return false;
}
void Memory::GiveBackLeftovers() {}
}  // namespace engine

#endif
