/*
 * Gathers the row types for cinemas and cut-scenes, down to the ConfDialogItem rows nested inside
 * ConfDialog.
 */
#include "script/config/cinema_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> CinemaSheets() {
  return TypesOf<ConfAsideItem, ConfBattleCinema, ConfCinemaLines, ConfCutscene, ConfDialog, ConfDialogItem,
                 ConfTimeline, ConfTitleItem>();
}

}  // namespace Game::Config
