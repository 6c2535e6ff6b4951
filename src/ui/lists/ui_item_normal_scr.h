#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "common/events/delegates.h"
#include "engine/scene/scene_object.h"

namespace engine::UI {
class Button;
}

/// What the parts of an item's cell show.
enum class EItemInfoType : std::uint8_t {
  Quality,
  Icon,
  Class,
  Enup,
  Lv,
  New,
  Select,
  Num,
  SelectFrame,
  Select1,
  Lock,
  Up,
  Up1,
  Desc,
  Tag,
  Max
};
/// How they show it.
enum class EItemMemberType : std::uint8_t { Sprite, AtlasIcon, Label, Max };

/// The cell of an item: its parts are found by what they show, and a click tells which item it was.
class UIItemNormalScr final : public engine::Component {
 public:
  struct UIItemMemberInfo {
    EItemInfoType m_itemInfoType{};
    EItemMemberType m_memberType{};
    engine::Ptr<engine::Component> m_mono;

    static void Fields(auto& self, auto&& field) {
      field("m_itemInfoType", self.m_itemInfoType);
      field("m_memberType", self.m_memberType);
      field("m_mono", self.m_mono);
    }
  };

  std::vector<UIItemMemberInfo> m_itemMembers;
  engine::Ptr<engine::UI::Button> m_button;
  bool m_needButton = false;                                              // a click is told to the callback
  bool m_needShowTips = false;                                            // a click asks for the tip
  static inline engine::Delegate<int, UIItemNormalScr&> m_pressCallBack;  // which shows the tip of any item

  int ID() const { return id_; }
  int TplID() const { return tplId_; }

  /// Hides all parts.
  void Reset();
  static void ResetList(const std::vector<UIItemMemberInfo>& list);
  /// Null when there is no such part.
  const UIItemMemberInfo* GetMemberInfo(EItemInfoType key) const;
  void SetActive(bool active) { object().SetActive(active); }
  void SetID(int id, int tplId) { id_ = id, tplId_ = tplId; }
  /// Writes a part's text. An empty one only shows or hides the part.
  void SetScrMemberInfo(EItemInfoType key, bool active, const std::string& info);
  void SetTextWithColor(EItemInfoType key, bool active, engine::Color color, const std::string& info);
  /// Sets who hears of clicks. The first one counts, until it is taken away.
  void SetScrButtonCallBack(Game::Common::IntValueDelegate callBack);
  void DelScrButtonCallBack();
  /// Returns its size in the world; 0 when its quality has no texture.
  void GetWidthAndHeight(float& width, float& height) const;

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_itemMembers", self.m_itemMembers);
    field("m_button", self.m_button);
    field("m_needButton", self.m_needButton);
    field("m_needShowTips", self.m_needShowTips);
    field("m_tplId", self.tplId_);
  }

 private:
  void ListenToClicks(engine::Delegate<engine::SceneObject&> handler);
  void ShowTip(engine::SceneObject&) { m_pressCallBack(tplId_, *this); }
  void TellClick(engine::SceneObject&) { callBack_(id_); }

  int id_ = 0, tplId_ = 0;
  Game::Common::IntValueDelegate callBack_;
};
