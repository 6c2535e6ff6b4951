-- What skills and halos leave on a fighter. effect_type: 1 good, 2 bad (may be resisted), 3 lies on the ground.
-- Buffs of one rank meet by their rule: 0 side by side, 1 stacks (its attributes, not its damage), 2 adds its time, 3
-- replaces up to its level, 4 replaces. keep_time and single_time are seconds: how long it lasts, and between two
-- triggers, each of which waits for a frame: they come a little early, or slow devices would lose the last.
-- Without single_time it acts once. react_pro is the chance that it does. Effects (iscontrol, isabnorma, ban): 1 no
-- walking, 2 and 3 no normal and no other skills, 5 nothing bad sticks, 19 breaks off a skill, 101 dizzy, 102 frozen,
-- 106 bleeding, 107 burning, 109 a sheep, 122 in a bubble. performid: how it looks (ConfBuffPerform); icon_sort: its
-- place among other icons. Damage is as in ConfAction.
-- Attributes (att) are those of ConfProperty plus 1 for an amount and plus 2 for a part: 32 is a part of the attack.
ConfBuff = {
  keys = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 701, 801, 901, 1001},

  [1] = {id = 1, name = "Behind the Door", performid = {1}, icon_sort = 1, effect_type = 1, rank = 1, level = 1, rule = 4, keep_time = 5,
    react_pro = 1, attlist = {{att = 181, num = 0.4}}},
  -- Brannor takes a part of their damage
  [2] = {id = 2, name = "Shield First", performid = {2}, icon_sort = 2, effect_type = 1, rank = 2, level = 1, rule = 4, keep_time = 5, react_pro = 1,
    end_type = 2, islink = 1, param = 0.25},
  [3] = {id = 3, name = "Thorns", performid = {3}, icon_sort = 12, effect_type = 2, rank = 3, level = 1, rule = 0, keep_time = 4, single_time = 0.85,
    react_pro = 1, isabnorma = 106, damage_type = 1, damage_act1 = 0.2, radiu = 0.1, number = 1, target = 4},
  [4] = {id = 4, name = "Warm Soup", performid = {4}, icon_sort = 3, effect_type = 1, rank = 4, level = 1, rule = 4, keep_time = 4, single_time = 0.85,
    react_pro = 1, damage_type = 2, damage_act1 = 0.4, radiu = 0.1, number = 1, target = 3},
  [5] = {id = 5, name = "Singed", performid = {5}, icon_sort = 11, audio = "fire", effect_type = 2, rank = 5, level = 1, rule = 2, keep_time = 3, single_time = 0.43,
    react_pro = 1, isabnorma = 107, damage_type = 1, damage_act1 = 0.15, radiu = 0.1, number = 1, target = 4},
  [6] = {id = 6, name = "Dazzled", performid = {6}, icon_sort = 10, effect_type = 2, rank = 6, level = 1, rule = 4, keep_time = 1.5, react_pro = 1,
    iscontrol = 101, ban = {1, 2, 3, 19}},
  [7] = {id = 7, name = "Mossy Shoes", performid = {7}, icon_sort = 13, effect_type = 2, rank = 7, level = 1, rule = 1, keep_time = 4, react_pro = 1,
    attlist = {{att = 32, num = -0.05}}},
  -- The toad gains what its victim loses
  [8] = {id = 8, name = "Toll Paid", performid = {8}, icon_sort = 14, effect_type = 2, rank = 8, level = 1, rule = 4, keep_time = 6, react_pro = 1,
    borrow_list = {{att = 31, num = -8}}},
  [9] = {id = 9, name = "Falling Stones", effect_type = 3, rank = 9, level = 1, keep_time = 3, single_time = 0.85,
    react_pro = 1, damage_type = 1, damage_act1 = 0.3, radiu = 2, number = 5, target = 4},
  [10] = {id = 10, name = "Old Friends", effect_type = 1, rank = 10, level = 1, rule = 4, react_pro = 1,
    attlist = {{att = 171, num = 0.05}}},
  [11] = {id = 11, name = "Woolly", performid = {11}, icon_sort = 7, effect_type = 2, rank = 11, level = 1, rule = 4,
    keep_time = 4, react_pro = 1, iscontrol = 109, ban = {2, 3, 19}},
  [12] = {id = 12, name = "Cold Feet", performid = {12}, icon_sort = 8, effect_type = 2, rank = 12, level = 1, rule = 4,
    keep_time = 2, react_pro = 1, iscontrol = 102, ban = {1, 2, 3, 19}},
  [13] = {id = 13, name = "Soap Bubble", performid = {13}, icon_sort = 9, effect_type = 2, rank = 13, level = 1, rule = 4,
    keep_time = 3, react_pro = 1, iscontrol = 122, ban = {1, 2, 3, 19}},
  [14] = {id = 14, name = "On Parade", performid = {14}, icon_sort = 4, effect_type = 1, rank = 14, level = 1, rule = 4,
    keep_time = 6, react_pro = 1, attlist = {{att = 181, num = 0.2}}},
  [15] = {id = 15, name = "Wide Awake", performid = {15}, icon_sort = 5, effect_type = 1, rank = 15, level = 1, rule = 1,
    keep_time = 20, react_pro = 1, attlist = {{att = 32, num = 0.4}}},
  [16] = {id = 16, name = "Fast Asleep", performid = {16}, icon_sort = 16, effect_type = 2, rank = 16, level = 1, rule = 4,
    keep_time = 8, react_pro = 1, iscontrol = 101, ban = {1, 2, 3, 19}},
  [701] = {id = 701, name = "Stung", performid = {701}, icon_sort = 15, effect_type = 2, rank = 701, level = 1, rule = 4,
    keep_time = 6, react_pro = 1, attlist = {{att = 181, num = -0.25}}},
  [801] = {id = 801, name = "Under One Roof", performid = {801}, icon_sort = 4, effect_type = 1, rank = 801, level = 1, rule = 4,
    keep_time = 6, react_pro = 1, ban = {5}, attlist = {{att = 181, num = 0.25}}},
  [901] = {id = 901, name = "Fast Asleep", performid = {901}, icon_sort = 16, effect_type = 2, rank = 901, level = 1, rule = 4,
    keep_time = 2.5, react_pro = 1, iscontrol = 101, ban = {1, 2, 3, 19}},
  [1001] = {id = 1001, name = "In Line", performid = {1001}, icon_sort = 5, effect_type = 1, rank = 1001, level = 1, rule = 4,
    keep_time = 5, react_pro = 1, attlist = {{att = 181, num = 0.3}}},
}
