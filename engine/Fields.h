#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/EnumNames.h"
#include "engine/Maths.h"
#include "engine/Ref.h"

namespace engine {

class Component;
class SceneObject;
struct FieldList;

enum class ValueKind : uint8_t {
  Bool,
  Int,
  Float,
  Text,
  List,
  Map,
  Record,
  Vector2,
  Vector3,
  Colour,
  Reference,
  Other,  // reads and writes itself as text
};

/// What readers and writers need to know of a field's type, so that one of them serves all classes.
struct ValueType {
  ValueKind kind;

  // Whole numbers and enumerations; out of range is a value of the wrong type.
  int64_t (*getInt)(const void* value) = nullptr;
  bool (*setInt)(void* value, int64_t number) = nullptr;
  const EnumNames& (*names)() = nullptr;  // of an enumeration
  bool isUnsigned64 = false;
  // Floats and doubles.
  double (*getFloat)(const void* value) = nullptr;
  void (*setFloat)(void* value, double number) = nullptr;
  bool isDouble = false;
  // Lists, and maps as a list of keys and one of values.
  const ValueType* element = nullptr;
  const ValueType* key = nullptr;
  size_t (*count)(const void* value) = nullptr;
  void (*clear)(void* value) = nullptr;
  void* (*append)(void* value) = nullptr;  // null when the list is full
  const void* (*at)(const void* value, size_t index) = nullptr;
  void (*visitMap)(const void* value,
                   const std::function<void(const void* key, const void* item)>& visit) = nullptr;
  void* (*insert)(void* value, const void* key) = nullptr;  // a map's value of that key
  std::shared_ptr<void> (*newKey)() = nullptr;
  // Records.
  const FieldList& (*fields)() = nullptr;
  // References: puts the object, or its component of the wanted class, into the field. False when it has
  // none.
  bool (*wire)(void* value, SceneObject& object) = nullptr;
  bool (*mayStayEmpty)(const void* value) = nullptr;
  std::string_view (*wanted)() = nullptr;
  // Values that are written as text.
  std::string (*toText)(const void* value) = nullptr;
  bool (*fromText)(void* value, std::string_view text) = nullptr;
};

/// One field of a class by its name.
struct Field {
  std::string_view name;
  const ValueType* type;
  void* (*find)(void* owner);
  const void* In(const void* owner) const { return find(const_cast<void*>(owner)); }
};

/// The fields of a class in their order, those of its base first.
struct FieldList {
  const FieldList* base = nullptr;
  void* (*toBase)(void* owner) = nullptr;
  std::vector<Field> own;

  template <class V>
  void Visit(void* owner, const V& visit) const {
    if (base) base->Visit(toBase(owner), visit);
    for (const Field& field : own) visit(field, field.find(owner));
  }
  /// The type and place of a field by its name; nulls when there is none.
  std::pair<const ValueType*, void*> Find(void* owner, std::string_view name) const;
  std::vector<std::string_view> Names() const;
};

template <class T>
concept HasFields = requires(const T& record) {
  { record.Fields() } -> std::same_as<const FieldList&>;
};

template <class T>
concept WritesItself = requires(T value, const T& constant, std::string_view text) {
  { constant.ToText() } -> std::convertible_to<std::string>;
  { value.FromText(text) } -> std::same_as<bool>;
};

template <class T>
struct TypeOf;
template <class T>
const ValueType& TypeFor() {
  static const ValueType type = TypeOf<T>::Make();
  return type;
}

template <class T>
  requires(std::is_integral_v<T> || std::is_enum_v<T>)
struct TypeOf<T> {
  static ValueType Make() {
    if constexpr (std::is_same_v<T, bool>) return {.kind = ValueKind::Bool};
    ValueType type{.kind = ValueKind::Int};
    if constexpr (std::is_enum_v<T> && !std::is_convertible_v<T, int>) type.names = &EnumNames::Of<T>;
    type.isUnsigned64 = std::is_same_v<T, uint64_t>;
    type.getInt = [](const void* value) { return static_cast<int64_t>(*static_cast<const T*>(value)); };
    type.setInt = [](void* value, int64_t number) {
      const T converted = static_cast<T>(number);
      if (static_cast<int64_t>(converted) != number) return false;
      *static_cast<T*>(value) = converted;
      return true;
    };
    return type;
  }
};

template <class T>
  requires std::is_floating_point_v<T>
struct TypeOf<T> {
  static ValueType Make() {
    ValueType type{.kind = ValueKind::Float};
    type.isDouble = std::is_same_v<T, double>;
    type.getFloat = [](const void* value) { return static_cast<double>(*static_cast<const T*>(value)); };
    type.setFloat = [](void* value, double number) { *static_cast<T*>(value) = static_cast<T>(number); };
    return type;
  }
};

template <>
struct TypeOf<std::string> {
  static ValueType Make() { return {.kind = ValueKind::Text}; }
};
template <>
struct TypeOf<Vector2> {
  static ValueType Make() { return {.kind = ValueKind::Vector2}; }
};
template <>
struct TypeOf<Vector3> {
  static ValueType Make() { return {.kind = ValueKind::Vector3}; }
};
template <>
struct TypeOf<Colour> {
  static ValueType Make() { return {.kind = ValueKind::Colour}; }
};

template <class T>
struct TypeOf<std::vector<T>> {
  using List = std::vector<T>;
  static_assert(!std::is_same_v<T, bool>, "Use std::vector<uint8_t>: a list of bool has no places.");
  static ValueType Make() {
    ValueType type{.kind = ValueKind::List};
    type.element = &TypeFor<T>();
    type.count = [](const void* value) { return static_cast<const List*>(value)->size(); };
    type.clear = [](void* value) { static_cast<List*>(value)->clear(); };
    type.append = [](void* value) -> void* { return &static_cast<List*>(value)->emplace_back(); };
    type.at = [](const void* value, size_t i) -> const void* {
      return &(*static_cast<const List*>(value))[i];
    };
    return type;
  }
};

template <class M>
struct MapType {
  using K = typename M::key_type;
  static ValueType Make() {
    ValueType type{.kind = ValueKind::Map};
    type.key = &TypeFor<K>();
    type.element = &TypeFor<typename M::mapped_type>();
    type.count = [](const void* value) { return static_cast<const M*>(value)->size(); };
    type.clear = [](void* value) { static_cast<M*>(value)->clear(); };
    type.visitMap = [](const void* value, const auto& visit) {
      for (const auto& [key, item] : *static_cast<const M*>(value)) visit(&key, &item);
    };
    type.insert = [](void* value, const void* key) -> void* {
      return &(*static_cast<M*>(value))[*static_cast<const K*>(key)];
    };
    type.newKey = []() -> std::shared_ptr<void> { return std::make_shared<K>(); };
    return type;
  }
};
template <class K, class V>
struct TypeOf<std::map<K, V>> : MapType<std::map<K, V>> {};

template <HasFields T>
struct TypeOf<T> {
  static ValueType Make() {
    ValueType type{.kind = ValueKind::Record};
    type.fields = []() -> const FieldList& {
      static const FieldList& fields = T{}.Fields();
      return fields;
    };
    return type;
  }
};

template <WritesItself T>
  requires(!HasFields<T>)
struct TypeOf<T> {
  static ValueType Make() {
    ValueType type{.kind = ValueKind::Other};
    type.toText = [](const void* value) -> std::string { return static_cast<const T*>(value)->ToText(); };
    type.fromText = [](void* value, std::string_view text) { return static_cast<T*>(value)->FromText(text); };
    return type;
  }
};

/// Finds a component of class `C` on an object, or the object itself.
template <class C>
Ref<C> FindOn(SceneObject& object);

template <class C>
struct TypeOf<Ref<C>> {
  static ValueType Make() {
    ValueType type{.kind = ValueKind::Reference};
    type.wire = [](void* value, SceneObject& object) {
      const Ref<C> found = FindOn<C>(object);
      if (found) *static_cast<Ref<C>*>(value) = found;
      return static_cast<bool>(found);
    };
    type.mayStayEmpty = [](const void* value) { return static_cast<const Ref<C>*>(value)->MayStayEmpty(); };
    type.wanted = []() -> std::string_view {
      if constexpr (std::is_same_v<C, SceneObject>) {
        return "object";
      } else {
        return C::Class().name;
      }
    };
    return type;
  }
};

template <class F>
Field MakeField(std::string_view name, void* (*find)(void*)) {
  return {name, &TypeFor<F>(), find};
}

std::string WriteRecord(const void* record, const FieldList& fields, bool isIndented);
bool ReadRecord(std::string_view text, void* record, const FieldList& fields);

template <HasFields T>
const void* WholeRecord(const T& record) {
  if constexpr (std::is_polymorphic_v<T>) return dynamic_cast<const void*>(&record);
  return &record;
}
/// The record as JSON: the fields in their order, those of the base first.
template <HasFields T>
std::string ToJson(const T& record) {
  return WriteRecord(WholeRecord(record), record.Fields(), false);
}
template <HasFields T>
std::string ToIndentedJson(const T& record) {
  return WriteRecord(WholeRecord(record), record.Fields(), true);
}
/// False when the text is no JSON; the record is left alone then. A missing field and one whose value has the
/// wrong type keep what the record holds.
template <HasFields T>
bool FromJson(std::string_view text, T& record) {
  return ReadRecord(text, const_cast<void*>(WholeRecord(record)), record.Fields());
}

/// What a template passes to an operation: `click="OnButtonClick(2)"`.
struct OperationValue {
  std::string text;
  double number = 0;
};

/// Something that a button or a clip can ask a component for.
struct Operation {
  std::string_view name;
  bool takesValue;
  void (*call)(Component& component, const OperationValue& value);
};

/// A component class by its name, for templates.
struct ComponentClass {
  std::string_view name;
  const ComponentClass* base = nullptr;
  std::shared_ptr<Component> (*create)() = nullptr;  // null for classes that cannot stand alone
  FieldList fields;

  /// Null when there is none.
  static const ComponentClass* Find(std::string_view name);
  static std::vector<std::string_view> Names();
  /// Its own operation or one of its base; null when there is none.
  const Operation* FindOperation(std::string_view operation) const;
  std::vector<std::string_view> OperationNames() const;

  using Getter = const ComponentClass& (*)();
  static bool Register(std::string_view name, Getter getter);
  static bool RegisterOperations(std::string_view name, std::vector<Operation> operations);
};

template <class C>
std::shared_ptr<Component> CreateComponent() {
  return std::make_shared<C>();
}
template <class C>
constexpr auto CreatorOf() -> std::shared_ptr<Component> (*)() {
  if constexpr (std::is_abstract_v<C> || !std::is_default_constructible_v<C>) {
    return nullptr;
  } else {
    return &CreateComponent<C>;
  }
}

/// Calls an operation with what it takes: nothing, a number, a text; a task is started and goes on by itself.
template <class C, class M, class R, class... P>
void CallOperation(C& component, R (M::*method)(P...), const OperationValue& value) {
  const auto run = [&](auto&&... arguments) {
    if constexpr (requires { (component.*method)(arguments...).Forget(); }) {
      (component.*method)(arguments...).Forget();
    } else {
      (void)(component.*method)(arguments...);
    }
  };
  if constexpr (sizeof...(P) == 0) {
    run();
  } else {
    static_assert(sizeof...(P) == 1, "An operation takes one value at most.");
    using V = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<P...>>>;
    if constexpr (std::is_arithmetic_v<V> || std::is_enum_v<V>) {
      run(static_cast<V>(value.number));
    } else {
      run(V(value.text));
    }
  }
}
template <class C, class R, class... P>
constexpr bool TakesValue(R (C::*)(P...)) {
  return sizeof...(P) > 0;
}

}  // namespace engine

// Walks a macro over its arguments, 340 at most.
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_PARENS ()
#define ENGINE_EACH(macro, owner, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_STEP(macro, owner, __VA_ARGS__)))
#define ENGINE_EACH_STEP(macro, owner, first, ...) \
  macro(owner, first) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(macro, owner, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_STEP

#define ENGINE_FIELD(owner, field)           \
  engine::MakeField<decltype(owner::field)>( \
      #field, [](void* object) -> void* { return &static_cast<owner*>(object)->field; }),
#define ENGINE_OPERATION(owner, operation)                                                             \
  engine::Operation{#operation, engine::TakesValue(&owner::operation),                                 \
                    [](engine::Component& component, const engine::OperationValue& value) {            \
                      engine::CallOperation(static_cast<owner&>(component), &owner::operation, value); \
                    }},

/// Inside a record: its fields, for files and look-ups by name. Private ones may be among them.
#define FIELDS(...)                                                                                          \
  const engine::FieldList& Fields() const {                                                                  \
    using Self = std::remove_cvref_t<decltype(*this)>;                                                       \
    static const engine::FieldList fields{nullptr, nullptr, {ENGINE_EACH(ENGINE_FIELD, Self, __VA_ARGS__)}}; \
    return fields;                                                                                           \
  }
/// The same for a record whose base has fields, too.
#define MORE_FIELDS(Base, ...)                                                                \
  const engine::FieldList& Fields() const {                                                   \
    using Self = std::remove_cvref_t<decltype(*this)>;                                        \
    static const engine::FieldList fields{                                                    \
        &Base::Fields(),                                                                      \
        [](void* object) -> void* { return static_cast<Base*>(static_cast<Self*>(object)); }, \
        {ENGINE_EACH(ENGINE_FIELD, Self, __VA_ARGS__)}};                                      \
    return fields;                                                                            \
  }

/// In a component's header: makes it known to templates, together with `COMPONENT` in the source file.
#define WIRED                                              \
 public:                                                   \
  static const engine::ComponentClass& Class();            \
  const engine::ComponentClass& ClassOf() const override { \
    return Class();                                        \
  }                                                        \
  struct OperationList;                                    \
                                                           \
 private:

/// In a component's source file: the class, its base, and the fields that a template wires or sets.
#define COMPONENT_CALLED(Text, Name, Base, ...)                                                \
  const engine::ComponentClass& Name::Class() {                                                \
    static const engine::ComponentClass described{                                             \
        Text,                                                                                  \
        &Base::Class(),                                                                        \
        engine::CreatorOf<Name>(),                                                             \
        {&Base::Class().fields,                                                                \
         [](void* object) -> void* { return static_cast<Base*>(static_cast<Name*>(object)); }, \
         {ENGINE_EACH(ENGINE_FIELD, Name, __VA_ARGS__)}}};                                     \
    return described;                                                                          \
  }                                                                                            \
  [[maybe_unused]] static const bool is##Name##Known = engine::ComponentClass::Register(Text, &Name::Class);
#define COMPONENT(Name, Base, ...) COMPONENT_CALLED(#Name, Name, Base, __VA_ARGS__)

/// What buttons and clips can ask the component for.
#define OPERATIONS(Name, ...)                                     \
  struct Name::OperationList {                                    \
    static std::vector<engine::Operation> Make() {                \
      return {ENGINE_EACH(ENGINE_OPERATION, Name, __VA_ARGS__)};  \
    }                                                             \
  };                                                              \
  [[maybe_unused]] static const bool are##Name##OperationsKnown = \
      engine::ComponentClass::RegisterOperations(#Name, Name::OperationList::Make());
