/*
 * Answers the editor's questions by searching the settings' lists one entry after another, with
 * the enum's number compared to the stored one. Messages and names are searched from the back,
 * model paths from the front, so the order of entries matters.
 */
#include "world/map_editor/map_editor_settings.h"

#include <algorithm>

namespace Game::Common::MapEditor {

std::string MapEditorSettings::getMessageByErrorCode(EMapEditorErrorCode errorCode) const {
  const auto found = std::find_if(Messages.rbegin(), Messages.rend(), [&](const ErrorCodeMessage& each) {
    return each.ErrorCode == static_cast<int>(errorCode);
  });
  return found == Messages.rend() ? "" : found->Message;
}

std::string MapEditorSettings::getElementNameByElementType(EElementType elementType) const {
  const auto found = std::find_if(ElementNames.rbegin(), ElementNames.rend(), [&](const ElementName& each) {
    return each.ElementType == static_cast<int>(elementType);
  });
  return found == ElementNames.rend() ? "" : found->Name;
}

std::string MapEditorSettings::getElementModelPath(EElementType elementType, const std::string& param) const {
  // An empty `param` accepts any entry of the type. With "a" and then "b" stored for it, "b" finds
  // the second and an empty one the first.
  const auto found = std::ranges::find_if(ElementModelPaths, [&](const ElementModelPath& each) {
    return each.ElementType == static_cast<int>(elementType) && (param.empty() || each.ElementParam == param);
  });
  return found == ElementModelPaths.end() ? "" : found->ModelPath;
}

}  // namespace Game::Common::MapEditor
