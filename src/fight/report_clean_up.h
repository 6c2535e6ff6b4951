#pragma once

namespace PBProto {
struct FightReport_S2C;
}

namespace Game::Logic::Fight {

/// Cuts a report down to what a fight can be. One with far too much in it loses all its frames, so that only its result
/// is shown; frames after a quarter of an hour or a minute of silence, and delays of more than ten seconds, would keep
/// the player waiting. Logs what it cuts.
void CleanUpReport(PBProto::FightReport_S2C& report);

/// Joins the walks of each fighter that lead on from each other: the first goes straight to the last destination.
void MergeWalks(PBProto::FightReport_S2C& report);

}  // namespace Game::Logic::Fight
