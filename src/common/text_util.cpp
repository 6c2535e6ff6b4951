/*
 * Turns numeric label text into the form that the script's Util.FormatNumber gives it, and returns
 * the text unchanged if it is no number, too small or no script is running.
 */
#include "common/text_util.h"

#include "core/parse.h"
#include "script/host/call.h"

namespace Game::Common {

std::string TextUtil::FormatNum(const std::string& text, int type) {
  if (CheckNormal(type)) return text;
  const std::optional<double> number = core::TryParseNumber<double>(text);
  script::LuaState* const state = script::RunningState();
  if (!number || *number < FormatMinNum || !state) return text;
  const script::StackGuard guard(*state);
  const int errorHandler = state->AddErrorRef();
  state->GetGlobal("Util");
  if (!state->IsTable(-1)) return "0";
  state->GetField(-1, "FormatNumber");
  if (!state->IsFunction(-1)) return "";
  // Below 1e18 the cast fits into 64 bits, so "1500.0" reaches the script as "1500", while 1500.5
  // keeps its fraction.
  const bool whole = *number < 1e18 && *number == std::trunc(*number);
  state->PushString(whole ? std::to_string(static_cast<std::int64_t>(*number)) : core::NumberText(*number));
  state->PushInteger(type);
  state->PCall(2, 1, errorHandler);
  return state->ToString(-1);  // the result, or the message of the error
}

}  // namespace Game::Common
