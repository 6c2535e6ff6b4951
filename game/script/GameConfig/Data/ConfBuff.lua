-- What skills and halos leave on a fighter. effect_type: 1 good, 2 bad (may be resisted), 3 lies on the ground.
-- Buffs of one rank meet by their rule: 0 side by side, 1 stacks, 2 adds its time, 3 replaces up to its level, 4
-- replaces. keep_time and single_time are seconds: how long it lasts, and between two triggers; without single_time it
-- acts once. react_pro is the chance that it does. Effects (iscontrol, isabnorma, ban): 2 and 3 no normal and no other
-- skills, 101 dizzy, 106 bleeding, 107 burning. Damage is as in ConfAction. Attributes (att) are those of ConfProperty
-- plus 1 for an amount and plus 2 for a part: 32 is a part of the attack.
ConfBuff = {
  keys = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10},

  [1] = {id = 1, name = "Behind the Door", effect_type = 1, rank = 1, level = 1, rule = 4, keep_time = 5,
    react_pro = 1, attlist = {{att = 181, num = 0.4}}},
  -- Brannor takes a part of their damage
  [2] = {id = 2, name = "Shield First", effect_type = 1, rank = 2, level = 1, rule = 4, keep_time = 5, react_pro = 1,
    end_type = 2, islink = 1, param = 0.25},
  [3] = {id = 3, name = "Thorns", effect_type = 2, rank = 3, level = 1, rule = 1, keep_time = 4, single_time = 1,
    react_pro = 1, isabnorma = 106, damage_type = 1, damage_act1 = 0.2, radiu = 0.1, number = 1, target = 4},
  [4] = {id = 4, name = "Warm Soup", effect_type = 1, rank = 4, level = 1, rule = 4, keep_time = 4, single_time = 1,
    react_pro = 1, isfirst = 1, damage_type = 2, damage_act1 = 0.4, radiu = 0.1, number = 1, target = 3},
  [5] = {id = 5, name = "Singed", effect_type = 2, rank = 5, level = 1, rule = 2, keep_time = 3, single_time = 0.5,
    react_pro = 1, isabnorma = 107, damage_type = 1, damage_act1 = 0.15, radiu = 0.1, number = 1, target = 4},
  [6] = {id = 6, name = "Dazzled", effect_type = 2, rank = 6, level = 1, rule = 4, keep_time = 1.5, react_pro = 1,
    iscontrol = 101, ban = {2, 3}},
  [7] = {id = 7, name = "Mossy Shoes", effect_type = 2, rank = 7, level = 1, rule = 1, keep_time = 4, react_pro = 1,
    attlist = {{att = 32, num = -0.05}, {att = 72, num = -0.1}}},
  -- The toad gains what its victim loses
  [8] = {id = 8, name = "Toll Paid", effect_type = 2, rank = 8, level = 1, rule = 4, keep_time = 6, react_pro = 1,
    borrow_list = {{att = 31, num = -8}}},
  [9] = {id = 9, name = "Falling Stones", effect_type = 3, rank = 9, level = 1, keep_time = 3, single_time = 1,
    react_pro = 1, damage_type = 1, damage_act1 = 0.3, radiu = 2, number = 5, target = 4},
  [10] = {id = 10, name = "Old Friends", effect_type = 1, rank = 10, level = 1, rule = 4, react_pro = 1,
    attlist = {{att = 171, num = 0.05}}},
}
