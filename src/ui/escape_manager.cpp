/*
 * Keeps the enabled back buttons and offers them the released back key in sorted order, until one
 * takes it or the quit box is shown. Adding a button just marks the list as unsorted; the sorting
 * waits for the next key.
 */
#include "ui/escape_manager.h"

#include <algorithm>

#include "common/utils.h"
#include "engine/device/input.h"
#include "ui/escape_button.h"

namespace Game::Common::Escape {

void EscapeManager::Add(EscapeButton* escapeButton) {
  if (!escapeButton) return;
  buttons_.emplace_back(escapeButton);
  isSortDirty_ = true;
}
void EscapeManager::Remove(EscapeButton* escapeButton) {
  std::erase(buttons_, engine::Ptr(escapeButton));
}
void EscapeManager::Sort() {
  // Dead pointers must go first, since the comparison dereferences both sides.
  std::erase_if(buttons_, [](const auto& button) { return !button; });
  std::ranges::stable_sort(buttons_, [](const auto& l, const auto& r) { return EscapeButton::Compare(*l, *r) < 0; });
  isSortDirty_ = false;
}

void EscapeManager::Escape() {
  if (isSortDirty_ && buttons_.size() > 1) Sort();
  for (const engine::Ptr<EscapeButton>& button : std::vector(buttons_)) {  // a click may change them
    const EscapeResult result = button ? button->Escape() : EscapeResult::Disabled;
    if (result == EscapeResult::Escaped) return;
    // A closed panel ends the search, so the buttons behind it are not offered the key.
    if (result == EscapeResult::Closed) break;
  }
  Utils::Utils::ShowEscapeConfirmBox();
}

void EscapeManager::OnLateUpdate() {
  using engine::Input;
  // The state of the previous frame is judged at the press and kept until the release, so a key
  // that ends the writing does not also press a button.
  if (Input::Pressed(Input::kEscape)) isForText_ = wasWriting_;
  if (Enable && !isForText_ && Input::Released(Input::kEscape)) Escape();
  wasWriting_ = Input::isWriting;
}

}  // namespace Game::Common::Escape
