/*
 * Registers the component classes of the startup screens, and those of their member functions that
 * are to be called as operations. Everything is listed as a template argument, so a class or
 * member that is renamed or removed stops the build here instead of failing at run time.
 */
#include "assets/class.h"
#include "engine/animation/animation.h"
#include "engine/graphics/video_player.h"
#include "engine/scene/operations.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/texture_widget.h"
#include "engine/ui/tweener.h"
#include "render/effects/effect_controller.h"
#include "script/behaviour/lua_behaviour.h"
#include "startup/loading_panel.h"
#include "startup/login_bg_panel.h"
#include "startup/login_start_notice.h"
#include "startup/login_video_panel.h"
#include "startup/start_up_panel.h"
#include "startup/update_panel.h"

namespace assets {

void DescribeStartup() {
  using namespace Game::Common;
  Classes::Add<CStartUpPanel, CLoginStartNotice, CLoginVideoPanel, CLoginBgPanel, CVietnamLoginPanel, CLoadingPanel,
               CUpdatePanel, LoginAnimationEvent>();
  // LoginBackground gives only operations; it is not in the list of classes above.
  engine::Operations::Add<&LoginBackground::AndroidReadFileProgress, &LoginBackground::AndroidReadFileSuccess,
                          &LoginBackground::AndroidReadFileError>();
  // Operations are registered one by one: a class in the list above does not bring its member
  // functions along.
  engine::Operations::Add<&CLoginStartNotice::OnFinished, &CLoadingPanel::OnValueChanged, &CLoadingPanel::RandomDesc,
                          &CLoadingPanel::RandomImage>();
  engine::Operations::Add<&LoginAnimationEvent::OnFinish, &LoginAnimationEvent::OnAnimationStart,
                          &LoginAnimationEvent::OnSwitchAvatar, &LoginAnimationEvent::OnSwitchAnimation>();
}

}  // namespace assets
