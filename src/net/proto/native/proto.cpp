/*
 * Writes native messages to bytes through ProtoDLL, reads them back, and makes them by class name.
 * Serialize and DeSerialize open a run, then WriteFields or ReadFields pass a visitor to the
 * Fields list of the concrete class, so that list sets the order of the calls. A nested message
 * repeats the walk one level down through SerializeFields. The ProtoDLL calls name no buffer, so
 * the steps of one message must finish before another top-level message starts.
 */
#include "net/proto/native/proto.h"

#include <concepts>
#include <stdexcept>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "core/record_value.h"
#include "engine/type_name.h"
#include "net/proto/native/client_data_messages.h"
#include "net/proto/native/drop_auction_messages.h"
#include "net/proto/native/task_module_messages.h"

namespace PBProto {
namespace {

/// Visits a message's fields and writes them.
class FieldWriter {
 public:
  // The value is taken by non-const reference because writing a nested message stores its offset
  // and length in that message.
  template <class T>
  void operator()(std::int32_t tag, const char*, T& value) {
    size += Write(tag, value);
  }
  // Chosen over the general overload for optional nested messages; an optional text still goes
  // there. The throw comes midway, after earlier fields have been written: a
  // PBMsgC2SClientDataRequest without guide_data has already written its type.
  template <std::derived_from<Proto> T>
  void operator()(std::int32_t tag, const char* name, std::optional<T>& message) {
    if (!message) throw std::invalid_argument(std::string("a nested message is missing: ") + name);
    size += Write(tag, *message);
  }

  // The sum of what the writes returned; two fields returning 2 and 3 make 5. SerializeFields uses
  // it as the length of a nested body.
  std::int32_t size = 0;

 private:
  static std::int32_t Write(std::int32_t tag, std::int32_t value) { return ProtoDLL::serialize_int32(tag, value); }
  static std::int32_t Write(std::int32_t tag, std::uint32_t value) { return ProtoDLL::serialize_uint32(tag, value); }
  static std::int32_t Write(std::int32_t tag, std::int64_t value) { return ProtoDLL::serialize_int64(tag, value); }
  static std::int32_t Write(std::int32_t tag, std::uint64_t value) { return ProtoDLL::serialize_uint64(tag, value); }
  static std::int32_t Write(std::int32_t tag, float value) { return ProtoDLL::serialize_float(tag, value); }
  static std::int32_t Write(std::int32_t tag, const std::string& text) { return ProtoDLL::serialize_string(tag, text); }
  static std::int32_t Write(std::int32_t tag, Proto& message) { return message.SerializeFields(tag); }
  // A scoped enumeration does not convert to a number by itself, so it needs its own overload.
  template <class E>
  requires std::is_enum_v<E>
  static std::int32_t Write(std::int32_t tag, E value) {
    return ProtoDLL::serialize_enum(tag, static_cast<std::int32_t>(value));
  }
  // A missing text is left out and counts 0, whereas a missing nested message throws.
  static std::int32_t Write(std::int32_t tag, const std::optional<std::string>& text) {
    return text ? Write(tag, *text) : 0;
  }
  // Repeats the tag for each element: {5, 7} under tag 3 becomes two calls, (3, 5) and (3, 7).
  template <class T>
  static std::int32_t Write(std::int32_t tag, std::vector<T>& list) {
    std::int32_t size = 0;
    for (T& element : list) size += Write(tag, element);
    return size;
  }
};

/// Visits a message's fields and reads them.
struct FieldReader {
  void operator()(std::int32_t tag, const char*, std::int32_t& value) { value = ProtoDLL::de_serialize_int32(tag); }
  void operator()(std::int32_t tag, const char*, std::uint32_t& value) { value = ProtoDLL::de_serialize_uint32(tag); }
  void operator()(std::int32_t tag, const char*, std::int64_t& value) { value = ProtoDLL::de_serialize_int64(tag); }
  void operator()(std::int32_t tag, const char*, std::uint64_t& value) { value = ProtoDLL::de_serialize_uint64(tag); }
  void operator()(std::int32_t tag, const char*, float& value) { value = ProtoDLL::de_serialize_float(tag); }
  void operator()(std::int32_t tag, const char*, std::string& text) { text = ProtoDLL::de_serialize_string(tag); }
  // The optional holds a text after reading, even an empty one, so it no longer tells whether the
  // field was sent.
  void operator()(std::int32_t tag, const char*, std::optional<std::string>& text) {
    text = ProtoDLL::de_serialize_string(tag);
  }
  template <class E>
  requires std::is_enum_v<E>
  void operator()(std::int32_t tag, const char*, E& value) { value = static_cast<E>(ProtoDLL::de_serialize_enum(tag)); }
  // If the result is empty the member stays empty, and it must be filled before this message can
  // be written again.
  template <class T>
  void operator()(std::int32_t tag, const char*, std::optional<T>& message) {
    message = T::DeSerializeFields(tag);
  }
  // Reads records until one comes back empty, adding to what the list already holds.
  template <class T>
  void operator()(std::int32_t tag, const char*, std::vector<T>& list) {
    while (std::optional<T> message = T::DeSerializeFields(tag)) list.push_back(std::move(*message));
  }
  // Numbers are not messages and have no DeSerializeFields, hence this overload. An empty run is
  // consumed without adding an element; otherwise each pass adds one number.
  void operator()(std::int32_t tag, const char*, std::vector<std::int32_t>& list) {
    while (ProtoDLL::get_de_serialize_option_flag(tag)) {
      if (ProtoDLL::de_serialize_string_len() == 0) {
        ProtoDLL::de_serialize_string(std::span<char>());  // a run without numbers
      } else {
        list.push_back(ProtoDLL::de_serialize_int32(tag));
      }
    }
  }
};

using Make = std::unique_ptr<Proto> (*)();

// Pairs each class name with a function that makes the class. The keys are views, so the text
// behind SimpleName must outlive the map.
template <class... T>
std::unordered_map<std::string_view, Make> Classes() {
  return {{engine::SimpleName<T>(), []() -> std::unique_ptr<Proto> { return std::make_unique<T>(); }}...};
}

}  // namespace

std::string Proto::Serialize() {
  ProtoDLL::serialize_start();
  WriteFields();
  return ProtoDLL::getbytes();
}

void Proto::DeSerialize(std::string_view bytes) {
  ProtoDLL::de_serialize_start(bytes);
  ReadFields();
}

// The order matters: key first, then the offset where the body starts, then the body, whose length
// is known only afterwards and is passed on with the offset. Each message keeps its own offset, so
// deeper nesting does not overwrite it.
std::int32_t Proto::SerializeFields(std::int32_t tag) {
  const std::int32_t key = ProtoDLL::serialize_wiretype(tag);
  offset = ProtoDLL::start_serialize_fields();
  bytelen = WriteFields();
  ProtoDLL::end_serialize_fields(offset, bytelen);
  return key + bytelen;
}

// The cast gives core::ToValue the concrete message type instead of this base.
template <class T>
core::Value ProtoOf<T>::ToValue() const {
  return core::ToValue(static_cast<const T&>(*this));
}

// The writer is a named object because its size is read after the walk; the reader below keeps no
// state and can be a temporary.
template <class T>
std::int32_t ProtoOf<T>::WriteFields() {
  FieldWriter writer;
  T::Fields(static_cast<T&>(*this), writer);
  return writer.size;
}

template <class T>
void ProtoOf<T>::ReadFields() {
  T::Fields(static_cast<T&>(*this), FieldReader());
}

// Expects the full name: "PBProto.PacketHead" loses its first 8 characters and is looked up as
// "PacketHead". Without the prefix, or with an unknown class, the result is null. A new message
// class has to join the list to be made by name.
std::unique_ptr<Proto> NewProto(std::string_view className) {
  static const std::unordered_map<std::string_view, Make> classes =
      Classes<PBGuideData, PBClientTalentData, PBClientTalentDataList, PBClientData, PBMsgC2SClientDataRequest,
              PBMsgC2SClientAutoCombatNotify, FunctionSwitchs, PacketHead,  //
              PBDropAuctionData, PBDropAuctionLog, PBMsgC2SDropAuctionListRequest, PBMsgC2SDropAuctionListResponse,
              PBMsgC2SDropAuctionPriceRequest, PBMsgC2SDropAuctionPriceResponse, PBMsgC2SDropAuctionLogRequest,
              PBMsgC2SDropAuctionLogResponse, PBMsgS2CDropAuctionRedNotify, PBMsgS2CDropAuctionBeyondNotify,  //
              PBTaskProgress, PBTask, PBTaskTimes, PBBountyTask, PBTaskMonster, PBMsgS2CTaskNotify,
              PBMsgC2STriggerTaskRequest, PBMsgS2CTriggerTaskResponse, PBMsgC2SAcceptTaskRequest,
              PBMsgS2CAcceptTaskResponse, PBMsgC2SCompleteTaskRequest, PBMsgS2CCompleteTaskResponse,
              PBMsgC2SFatherChildTaskRequest, PBMsgS2CFatherChildTaskResponse, PBMsgC2SManualGetTaskRequest,
              PBMsgC2SRefreshTaskRequest, PBMsgC2SRefreshBountyTaskRequest, PBMsgC2SDeliverItemsTaskRequest,
              PBMsgC2SAcDataRequest, PBMsgC2SAcDataResponse, PBMsgS2CTaskMonsterNotify, PBMsgS2CGuildSpyNotify,
              PBMsgC2SGuildTaskJumpMapRequest, PBMsgS2CGuildTaskJumpMapResponse, PBMsgS2CCbtTaskMonsterNotify,
              PBMsgC2SCbtTaskSummonMonsterRequest, PBMsgS2CCbtTaskSummonMonsterResponse, PBMsgC2SGiveupTaskRequest,
              PBMsgS2CGiveupTaskResponse, PBMsgC2STaskTimeoutRegetRequest, PBMsgC2STaskTimeoutRegetResponse,
              PBMsgS2CTaskAutoFindWayNotify>();
  constexpr std::string_view kNamespace = "PBProto.";
  if (!className.starts_with(kNamespace)) return nullptr;
  const auto found = classes.find(className.substr(kNamespace.size()));
  // Each successful call makes a new object with default values, owned by the caller.
  return found == classes.end() ? nullptr : found->second();
}

}  // namespace PBProto
