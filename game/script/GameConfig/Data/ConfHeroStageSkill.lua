-- Skills that replace those of ConfHero from a stage on, by root_id * 100 + stage. Here heroes keep their own.
ConfHeroStageSkill = {
  keys = {},
}
