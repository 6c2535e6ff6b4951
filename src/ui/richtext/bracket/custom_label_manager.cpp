/*
 * Turns clicks on label links into client events and splits marked text into segments.
 * ParseRichText fills m_RichTextExlist_ anew, and OnCustomModifier joins the segment texts from
 * that list, so a call to either replaces what segments() gave before.
 */
#include "ui/richtext/bracket/custom_label_manager.h"

#include <algorithm>

#include "common/events/client_event_manager.h"
#include "ui/widgets/ui_label_on_click_event.h"

namespace Game::Common {

void CustomLabelManager::Init() {
  UILabelOnClickEvent::EventHandler.Add(engine::Bind<&CustomLabelManager::OnClickLabelEvent>(this));
}
void CustomLabelManager::UnInit() {
  UILabelOnClickEvent::EventHandler.Remove(engine::Bind<&CustomLabelManager::OnClickLabelEvent>(this));
}

void CustomLabelManager::OnClickLabelEvent(int id, const std::vector<std::string>& list) {
  if (id <= 0 || list.empty()) return;
  ClientEventManager::GetInstance().PushEvent(id, core::List(list.begin(), list.end()));
}

void CustomLabelManager::ParseRichText(std::string richText) {
  constexpr std::string_view kOpener = "[S=", kCloser = "[/S]";
  using Type = RichTextStruct::RichTextInfoType;
  m_RichTextExlist_.clear();
  std::ranges::replace(richText, '<', '[');
  std::ranges::replace(richText, '>', ']');
  for (std::string_view rest = richText; !rest.empty();) {
    const std::size_t opener = std::min(rest.find(kOpener), rest.size());
    // Text that starts with an opener gets no empty segment in front of it.
    if (opener > 0) m_RichTextExlist_.push_back({std::string(rest.substr(0, opener)), Type::Text, ""});
    rest.remove_prefix(opener);
    if (rest.empty()) return;
    // Both places count from the opener. In "[S=ab]x[/S]b" the key ends at 5 and the closer starts
    // at 7, which gives "x" with the key "ab" and leaves "b" for the next round. If the closer
    // comes before the first ']', the remainder stays plain text.
    const std::size_t key = rest.find(']'), closer = rest.find(kCloser);
    if (key == rest.npos || closer == rest.npos || key < 5 || closer <= 5 || closer < key) {  // a key has two letters
      m_RichTextExlist_.push_back({std::string(rest), Type::Text, ""});
      return;
    }
    m_RichTextExlist_.push_back({std::string(rest.substr(key + 1, closer - key - 1)), Type::Color,
                                 std::string(rest.substr(kOpener.size(), key - kOpener.size()))});
    rest.remove_prefix(closer + kCloser.size());
  }
}

std::string CustomLabelManager::OnCustomModifier(const std::string& s) {
  ParseRichText(s);
  std::string text;
  for (const RichTextStruct& segment : m_RichTextExlist_) text += segment.m_Info;
  return text;
}

}  // namespace Game::Common
