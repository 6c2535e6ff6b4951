#pragma once

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>

#include <random>
#include <set>

#include "core/fields.h"
#include "engine/type_name.h"
#include "net/proto/encoder.h"
#include "net/proto/native/proto.h"

/// Our message classes as the official Protocol Buffers library sees them, made from the same lists of fields.
namespace support {

using Descriptor = google::protobuf::FieldDescriptorProto;

template <class T>
constexpr Descriptor::Type kOfficialType = std::is_same_v<T, std::int32_t>    ? Descriptor::TYPE_INT32
                                           : std::is_same_v<T, std::int64_t>  ? Descriptor::TYPE_INT64
                                           : std::is_same_v<T, std::uint32_t> ? Descriptor::TYPE_UINT32
                                           : std::is_same_v<T, std::uint64_t> ? Descriptor::TYPE_UINT64
                                           : std::is_same_v<T, float>         ? Descriptor::TYPE_FLOAT
                                           : std::is_same_v<T, double>        ? Descriptor::TYPE_DOUBLE
                                           : std::is_same_v<T, bool>          ? Descriptor::TYPE_BOOL
                                           : std::is_same_v<T, std::string>   ? Descriptor::TYPE_STRING
                                           : std::is_same_v<T, core::Bytes>   ? Descriptor::TYPE_BYTES
                                           : std::is_enum_v<T>                ? Descriptor::TYPE_INT32
                                                                              : Descriptor::TYPE_MESSAGE;

/// Enters a message class, and those that it holds, in a file of descriptions.
class Describer {
 public:
  template <class T>
  void Add() {
    const std::string name(engine::SimpleName<T>());
    if (!known_.insert(name).second) return;
    google::protobuf::DescriptorProto* const outer = message_;
    google::protobuf::DescriptorProto mine;
    mine.set_name(name);
    message_ = &mine;
    T empty;
    T::Fields(empty, *this);
    *file.add_message_type() = mine;
    message_ = outer;
  }
  template <class T>
  void operator()(std::uint32_t tag, const char* name, T&) {
    Field<T>(tag, name, Descriptor::LABEL_OPTIONAL);
  }
  template <class T>
  void operator()(std::uint32_t tag, const char* name, T&, PBProto::Required) {
    Field<T>(tag, name, Descriptor::LABEL_REQUIRED);
  }
  template <class T, class Memory>
  void operator()(std::uint32_t tag, const char* name, std::vector<T, Memory>&) {
    Field<T>(tag, name, Descriptor::LABEL_REPEATED);
  }
  template <class T>
  void operator()(std::uint32_t tag, const char* name, std::optional<T>&) {
    Field<T>(tag, name, Descriptor::LABEL_OPTIONAL);
  }

  google::protobuf::FileDescriptorProto file;

 private:
  template <class T>
  void Field(std::uint32_t tag, const char* name, Descriptor::Label label) {
    Descriptor* const field = message_->add_field();
    field->set_name(name);
    field->set_number(static_cast<int>(tag));
    field->set_label(label);
    field->set_type(kOfficialType<T>);
    if constexpr (core::Record<T>) {
      field->set_type_name(".official." + std::string(engine::SimpleName<T>()));
      Add<T>();
    }
  }

  std::set<std::string> known_;
  google::protobuf::DescriptorProto* message_ = nullptr;
};

/// The official library's own class for T.
template <class T>
google::protobuf::Message* NewOfficial() {
  static google::protobuf::DescriptorPool pool;
  static google::protobuf::DynamicMessageFactory factory;
  static const google::protobuf::Message* const prototype = [] {
    Describer describer;
    describer.file.set_name("messages.proto");
    describer.file.set_package("official");
    describer.Add<T>();
    return factory.GetPrototype(
        pool.BuildFile(describer.file)->FindMessageTypeByName(std::string(engine::SimpleName<T>())));
  }();
  return prototype->New();
}

/// Gives fields values at the edges of what they can hold; about a third stay as they are.
class Filler {
 public:
  explicit Filler(unsigned seed, int depth = 0) : random_(seed), depth_(depth) {}

  template <class T>
  void operator()(std::uint32_t, const char*, T& value, PBProto::Required = {}) {
    if (random_() % 3) Fill(value);
  }
  template <class T, class Memory>
  void operator()(std::uint32_t, const char*, std::vector<T, Memory>& list) {
    if (depth_ < 5) list.resize(random_() % 4);
    for (T& value : list) {
      if (random_() % 3) Fill(value);
    }
  }
  template <class T>
  void operator()(std::uint32_t, const char*, std::optional<T>& value) {
    // Messages that write their fields one by one cannot do without a nested one.
    if (std::is_base_of_v<PBProto::Proto, T> || (depth_ < 5 && random_() % 2)) Fill(value.emplace());
  }

 private:
  template <class T>
  void Fill(T& value) {
    using Limits = std::numeric_limits<T>;
    if constexpr (core::Record<T>) {
      Filler inner(static_cast<unsigned>(random_()), depth_ + 1);
      T::Fields(value, inner);
    } else if constexpr (std::is_same_v<T, core::Bytes>) {
      value.data = std::string("\0\xff", 2);
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = std::string(random_() % 2 ? 1 : 200, 'x') + "\xe4\xb8\xad";
    } else if constexpr (std::is_same_v<T, bool>) {
      value = true;
    } else if constexpr (std::is_enum_v<T>) {
      value = static_cast<T>(1);
    } else if constexpr (std::is_floating_point_v<T>) {
      const T edges[] = {T(1.5), Limits::lowest(), Limits::denorm_min(), Limits::infinity()};
      value = edges[random_() % 4];
    } else {
      const T edges[] = {1, 127, 128, Limits::max(), Limits::min(), static_cast<T>(-1), 16384};
      value = edges[random_() % 7];
    }
  }

  std::mt19937 random_;
  int depth_;
};

template <class T>
T Filled(unsigned seed) {
  T message;
  Filler filler(seed);
  T::Fields(message, filler);
  return message;
}

/// Sets the same fields in the official library's message.
class Mirror {
 public:
  explicit Mirror(google::protobuf::Message& target) : target_(target), reflection_(*target.GetReflection()) {}

  template <class T>
  void operator()(std::uint32_t tag, const char*, const T& value) {
    if (value != T{}) Set(tag, value);
  }
  template <class T>
  void operator()(std::uint32_t tag, const char*, const T& value, PBProto::Required) {
    Set(tag, value);
  }
  template <class T, class Memory>
  void operator()(std::uint32_t tag, const char*, const std::vector<T, Memory>& list) {
    for (const T& value : list) Set(tag, value);
  }
  template <class T>
  void operator()(std::uint32_t tag, const char*, const std::optional<T>& value) {
    if (value) Set(tag, *value);
  }

 private:
  template <class T>
  void Set(std::uint32_t tag, const T& value) {
    const auto* const field = target_.GetDescriptor()->FindFieldByNumber(static_cast<int>(tag));
    const bool repeated = field->is_repeated();
    const auto put = [&](auto set, auto add, const auto& plain) {
      repeated ? (reflection_.*add)(&target_, field, plain) : (reflection_.*set)(&target_, field, plain);
    };
    using R = google::protobuf::Reflection;
    if constexpr (core::Record<T>) {
      Mirror inner(repeated ? *reflection_.AddMessage(&target_, field) : *reflection_.MutableMessage(&target_, field));
      T::Fields(value, inner);
    } else if constexpr (std::is_same_v<T, core::Bytes>) {
      put(&R::SetString, &R::AddString, value.data);
    } else if constexpr (std::is_same_v<T, std::string>) {
      put(&R::SetString, &R::AddString, value);
    } else if constexpr (std::is_same_v<T, bool>) {
      put(&R::SetBool, &R::AddBool, value);
    } else if constexpr (std::is_same_v<T, float>) {
      put(&R::SetFloat, &R::AddFloat, value);
    } else if constexpr (std::is_same_v<T, double>) {
      put(&R::SetDouble, &R::AddDouble, value);
    } else if constexpr (std::is_same_v<T, std::int64_t>) {
      put(&R::SetInt64, &R::AddInt64, value);
    } else if constexpr (std::is_same_v<T, std::uint32_t>) {
      put(&R::SetUInt32, &R::AddUInt32, value);
    } else {
      put(&R::SetInt32, &R::AddInt32, static_cast<std::int32_t>(value));
    }
  }

  google::protobuf::Message& target_;
  const google::protobuf::Reflection& reflection_;
};

}  // namespace support
