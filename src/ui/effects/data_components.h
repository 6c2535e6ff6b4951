#pragma once

#include <string>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

/// Values that templates carry for others.

/// A way by two curves.
class CustomAnimationCurve final : public engine::Object {
 public:
  engine::Curve m_HoriztontalCurve, m_VerticalCurve;
  float time = 0;

  static void Fields(auto& self, auto&& field) {
    field("m_HoriztontalCurve", self.m_HoriztontalCurve);
    field("m_VerticalCurve", self.m_VerticalCurve);
    field("time", self.time);
  }
};

/// Names a sprite that is chosen while the game runs.
class ExUIDynamicSprite final : public engine::Component {
 public:
  /// Remembers both names. Nothing happens when one is empty.
  void SetSpriteInfo(const std::string& atlasName, const std::string& spriteName) {
    if (atlasName.empty() || spriteName.empty()) return;
    mAtlasName = atlasName;
    mSpriteName = spriteName;
  }

  std::string mAtlasName, mSpriteName;

  static void Fields(auto& self, auto&& field) {
    field("mAtlasName", self.mAtlasName);
    field("mSpriteName", self.mSpriteName);
  }
};

/// Names the template that an object was made of.
class UITemplateRef final : public engine::Component {
 public:
  std::string templateName;

  static void Fields(auto& self, auto&& field) { field("templateName", self.templateName); }
};
