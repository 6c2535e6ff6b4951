#pragma once

#include <string>
#include <vector>

#include "common/log/singleton.h"

/// A part of a text with segments, [S=key]text[/S].
struct RichTextStruct {
  enum class RichTextInfoType { Invalid = -1, Text, Color };

  std::string m_Info;
  RichTextInfoType m_Type = RichTextInfoType::Invalid;
  std::string m_Key;  // of a Color segment
};

namespace Game::Common {

/// Makes clicks on the links of labels client events, and reads texts with segments.
class CustomLabelManager : public Singleton<CustomLabelManager> {
 public:
  /// Pushes the event that a link names: "1203,abc" is event 1203 with both of its parts.
  void OnClickLabelEvent(int id, const std::vector<std::string>& list);
  /// Reads angle brackets as square ones. What is not well-formed is text, up to the end.
  void ParseRichText(std::string richText);
  const std::vector<RichTextStruct>& segments() const { return m_RichTextExlist_; }
  /// Returns the text without the marks of its segments.
  std::string OnCustomModifier(const std::string& s);

 protected:
  void Init() override;
  void UnInit() override;

 private:
  std::vector<RichTextStruct> m_RichTextExlist_;
};

}  // namespace Game::Common
