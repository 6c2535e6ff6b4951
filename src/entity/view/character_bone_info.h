/*
 * Numbers the bones of a model and looks up their transforms by that number. An EStickBone value
 * is at once a name and an index into the model's bone list, and both lookups end in the same
 * bounds check. Reordering the enum therefore changes the meaning of lists already filled.
 */
#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

enum class EStickBone : int {
  Head = 0,
  Chest,
  LeftHand,
  RightHand,
  LeftArm,
  RightArm,
  LeftLeg,
  RightLeg,
  LeftFoot,
  RightFoot,
  LeftHorm,
  RightHorm,
  LeftEye,
  RightEye,
  Tail,
  // Takes the value 15 for itself, so Foot is 16 and MaxCount comes to 36.
  NB_StickBone,
  Foot,
  FootBip,
  Damage01_UI,
  Head01_UI,
  Hit01_UI,
  DropPoint,
  Wing,
  ExtraHair,
  ExtraLeftShoulder,
  ExtraRightShoulder,
  ExtraLeftWaist,
  ExtraRightWaist,
  ExtraCentreBack,
  ExtraLeftBack,
  ExtraRightBack,
  ExtraCentreWaistBack,
  ExtraLeftWaistBack,
  ExtraRightWaistBack,
  fx_WeaponL01,
  fx_WeaponR01,
  MaxCount,
};

/// A model's bones by what they are.
class CharacterBoneInfo final : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::Transform>> m_BoneArray;  // in the order of EStickBone

  engine::Transform& m_Transform() const { return transform(); }
  /// Null when there is none.
  engine::Transform* GetBone(int index) const {
    // The list may be shorter than the enum: with 20 entries, Hit01_UI (20) gives null.
    const bool has = index >= 0 && index < static_cast<int>(EStickBone::MaxCount) &&
                     static_cast<std::size_t>(index) < m_BoneArray.size();
    return has ? m_BoneArray[static_cast<std::size_t>(index)].get() : nullptr;
  }
  engine::Transform* GetBone(EStickBone boneType) const { return GetBone(static_cast<int>(boneType)); }

  static void Fields(auto& self, auto&& field) { field("m_BoneArray", self.m_BoneArray); }
};
