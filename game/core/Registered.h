#pragma once

#include <utility>
#include <vector>

namespace quillmoor {

/// Registers a row in a global table from the source file of its class, such as a kind of reward:
/// `const Registered<Row> pickaxes({…});`. Rows of different files come in any order. The table is complete
/// when `main` begins.
template <class Row>
struct Registered {
  explicit Registered(Row row) { Rows().push_back(std::move(row)); }
  static const std::vector<Row>& All() { return Rows(); }

 private:
  static std::vector<Row>& Rows() {
    static std::vector<Row> rows;
    return rows;
  }
};

}  // namespace quillmoor
