/*
 * Opens the cut-scene manager and the controller of the idle battle's scenes to Lua, both as
 * singletons.
 */
#include "fight/cinema/cinema_manager.h"
#include "fight/cinema/hand_up_cinema_controller.h"
#include "script/host/binding.h"
#include "script/host/rest.h"

namespace script {

void ExposeCinema(lua_State* lua) {
  using M = Game::Logic::Cinema::CinemaManager;
  Class<M>(lua, "Game.Logic.Cinema.CinemaManager").Singleton().Methods<&M::PlayCinema>().Properties<&M::isPlaying>();

  using H = HandUpCinemaController;
  Enumeration<H::ECinemaType>(lua, "HandUpCinemaController.ECinemaType");
  // The two calls with free arguments go through lambdas, which unpack the script's remaining
  // arguments into the list that the C++ methods take. The other methods are bound directly.
  Class<H, engine::Component>(lua, "HandUpCinemaController")
      .Singleton()
      .Fields<&H::IsTriggerCinema, &H::bAutoFinishDialog>()
      .Method<[](H& self, H::ECinemaType type, const Rest& args) { self.TriggerCinema(type, args.Unpacked()); }>(
          "TriggerCinema")
      .Method<[](H& self, const Rest& args) { self.SetParams(args.Unpacked()); }>("SetParams")
      .Methods<&H::Execute, &H::AutoFinishDialog, &H::Finish, &H::FinishDialog>();
}

}  // namespace script
