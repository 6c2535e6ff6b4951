#include "tools/messaging/handlers.h"

namespace tools::messaging {

using core::Map;

constexpr const char* kSpeech = "...";  // what is heard in any recording

Map TranslateText(const Call& call) {
  return Translate(call.quest.Want("text"), call.quest.Get<std::string>("src", ""), call.Text("dst"));
}
Map TranslateSpeech(const Call& call) {
  return Translate(kSpeech, call.Text("speechLanguageCode"), call.quest.Get<std::string>("textLanguageCode", ""));
}
Map RecognizeSpeech(const Call& call) {
  return {{"text", kSpeech}, {"lang", call.Text("lang")}};
}
Map CleanText(const Call& call) {
  return {{"text", call.Text("text")}, {"classification", core::List()}};
}
/// Nothing is ever wrong with it.
Map CheckContent(const Call&) {
  return {{"result", 0}, {"tags", core::List()}};
}
Map Ignore(const Call&) {
  return {};
}

}  // namespace tools::messaging
