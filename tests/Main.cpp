#include <gmock/gmock.h>

#include <filesystem>

/// Starts the tests in the project's folder, so that they find its content from wherever they are run.
int main(int count, char** arguments) {
  testing::InitGoogleMock(&count, arguments);
  std::filesystem::current_path(ROOT);
  return RUN_ALL_TESTS();
}
