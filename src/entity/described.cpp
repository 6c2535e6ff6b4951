#include "assets/class.h"
#include "engine/scene/operations.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/sprite.h"
#include "entity/buff/c_buff_icon_item.h"
#include "entity/buff/c_buff_icon_panel.h"
#include "entity/buff/hero_buff_panel.h"
#include "entity/view/animation_event_callback.h"
#include "entity/view/avatar_part.h"
#include "entity/view/bind_effect_hook.h"
#include "entity/view/character_bone_info.h"
#include "entity/view/character_instance.h"
#include "entity/view/model_notes.h"
#include "entity/view/role_pet.h"
#include "entity/view/wing_fade.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"
#include "ui/widgets/ui_texture_icon.h"

namespace assets {

void DescribeEntity() {
  Classes::Add<FightObjectBehaviour, BindEffectHook, WingFade, RolePet>();
  Classes::Add<CharacterBoneInfo, BoneIndex, AnimationPack, AnimationEventCallback>();
  Classes::Add<AvatarPartData, AvatarPartSkinnedMeshData>();
  Classes::Add<CBuffIconPanel, CBuffIconItem, Game::Logic::HeadInfo::HeroBuffPanel>();
  using engine::Operations;
  Operations::Add<&FightObjectBehaviour::ShowCompleteEvent, &WingFade::FadeInDelay, &WingFade::FadeOutDelay>();
  Operations::Add<&AnimationEventCallback::Ontart, &AnimationEventCallback::OnFinish,
                  &Game::Logic::Entity::CharacterInstance::testAnimationEvent, &CBuffIconItem::OnClick>();
}

}  // namespace assets
