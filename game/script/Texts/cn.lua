-- 中文. What is missing here is shown in English. No two texts may be the same, so that the player can change back.
return {
  -- The door
  ["Ember Guard"] = "余烬守卫",
  ["Somebody has to keep the lamps lit."] = "总得有人让灯亮着。",
  ["Good evening"] = "晚上好",
  ["Name"] = "名字",
  ["Where to"] = "去哪里",
  ["The old road"] = "老路",
  ["Remember me"] = "记住我",
  ["Set out"] = "出发",
  ["Just looking? Come in as a guest"] = "只是看看？以客人身份进来吧",
  ["Mila of the Hill"] = "山丘的米拉",
  ["quiet"] = "安静", ["new"] = "新", ["busy"] = "繁忙", ["closed"] = "关闭", ["alone"] = "独自",
  ["Version {0}"] = "版本 {0}",
  ["No connection. You play with what is here."] = "没有连接。就用这里有的玩吧。",

  -- The main screen
  ["Level {0}"] = "{0} 级",
  ["Old Road, mile {0}"] = "老路，第 {0} 里",
  ["{0} a monster"] = "每只怪物 {0}",
  ["Heroes"] = "英雄",
  ["Line-up"] = "阵容",
  ["Rewards"] = "奖励",
  ["Arena"] = "竞技场",
  ["Wake the boss"] = "叫醒首领",
  ["It has slept long enough"] = "它睡得够久了",
  ["Coins from the chest"] = "箱子里的金币",

  -- Heroes
  ["All"] = "全部", ["Road"] = "大路", ["Forest"] = "森林", ["Beasts"] = "野兽",
  ["Joins at"] = "加入于",
  ["mile {0}"] = "第 {0} 里",
  ["Health"] = "生命", ["Attack"] = "攻击", ["Defence"] = "防御",
  ["Health  +{0}\nAttack  +{1}\nDefence  +{2}"] = "生命  +{0}\n攻击  +{1}\n防御  +{2}",
  ["Skills"] = "技能",
  ["Next level"] = "下一级",
  ["Level up"] = "升级",
  ["Next hero"] = "下一位",
  ["Whenever it is ready"] = "准备好就用",
  ["With full rage"] = "怒气满时",
  ["{0} is level {1} now"] = "{0} 现在 {1} 级了",
  ["You are {0} coins short"] = "还差 {0} 金币",
  ["The chest is as empty as it looks"] = "箱子看上去是空的，确实是空的",

  ["Brannor"] = "布兰诺", ["Shield first, questions later."] = "先举盾，再提问。",
  ["Sirelle"] = "西蕾尔", ["She has never counted her arrows, only her misses. None."] = "她从不数箭，只数射偏的。没有。",
  ["Mother Ulm"] = "乌尔姆大娘", ["Ulm"] = "乌尔姆", ["Heals first and scolds afterwards."] = "先治伤，再训人。",
  ["Ember Wolf"] = "余烬之狼", ["Wolf"] = "狼", ["Bites. Regrets nothing."] = "咬人。从不后悔。",
  ["Tallow"] = "塔洛", ["Lights the lamps. The barn was an accident."] = "负责点灯。谷仓那次是意外。",
  ["Old Milestone"] = "老里程碑", ["Toll Toad"] = "收费蟾蜍", ["Mossling"] = "苔藓球", ["Strawjack"] = "稻草人",

  ["Shield Bash"] = "盾击", ["Stand Fast"] = "坚守", ["Arrow"] = "箭", ["Rain of Thorns"] = "荆棘之雨",
  ["Staff"] = "法杖", ["There, There"] = "不哭不哭", ["Bite"] = "咬", ["No Regrets"] = "绝不后悔",
  ["Spark"] = "火花", ["Lamplight"] = "灯光",

  -- What skills do, and what they leave; numbers and links are those of the sheets
  ["Hits one enemy with the shield for {ConfAction.1.damage_act1%} of the attack."] =
    "用盾牌打一名敌人，造成攻击力 {ConfAction.1.damage_act1%} 的伤害。",
  ["Heals Brannor by {ConfAction.2.damage_act1%} of the attack and puts him {ConfBuff.1}. The others get {ConfBuff.2}."] =
    "布兰诺恢复攻击力 {ConfAction.2.damage_act1%} 的生命，并获得{ConfBuff.1}。其他人获得{ConfBuff.2}。",
  ["Shoots one enemy for {ConfAction.3.damage_act1%} of the attack."] =
    "射一名敌人，造成攻击力 {ConfAction.3.damage_act1%} 的伤害。",
  ["Three times {ConfAction.4.damage_act1%} of the attack for up to {ConfAction.4.number} enemies who stand together. Each time it may leave {ConfBuff.3}."] =
    "对站在一起的最多 {ConfAction.4.number} 名敌人造成三次攻击力 {ConfAction.4.damage_act1%} 的伤害，每次都可能留下{ConfBuff.3}。",
  ["Knocks on one head for {ConfAction.5.damage_act1%} of the attack. Now and then there is a {ConfBuff.13}."] =
    "敲一下脑袋，造成攻击力 {ConfAction.5.damage_act1%} 的伤害。偶尔会冒出{ConfBuff.13}。",
  ["Heals the {ConfAction.6.number} who need it most by {ConfAction.6.damage_act1%} of the attack and hands out {ConfBuff.4}."] =
    "为最需要的 {ConfAction.6.number} 人恢复攻击力 {ConfAction.6.damage_act1%} 的生命，再分一碗{ConfBuff.4}。",
  ["Bites one enemy for {ConfAction.7.damage_act1%} of the attack."] =
    "咬一名敌人，造成攻击力 {ConfAction.7.damage_act1%} 的伤害。",
  ["Bites twice for {ConfAction.7.damage_act1%}, then once for {ConfAction.9.damage_act1%} of the attack, half as much again if it hurts already. Leaves them {ConfBuff.5}."] =
    "先咬两口，各造成攻击力 {ConfAction.7.damage_act1%} 的伤害，再咬一口 {ConfAction.9.damage_act1%}；对重伤者再加一半。留下{ConfBuff.5}。",
  ["A spark for {ConfAction.10.damage_act1%} of the attack. It may jump to a neighbour."] =
    "一颗火花，造成攻击力 {ConfAction.10.damage_act1%} 的伤害，可能跳到旁边的人身上。",
  ["Light for up to {ConfAction.11.number} enemies: {ConfAction.11.damage_act1%} of the attack. Many are {ConfBuff.6}, and some become {ConfBuff.11}."] =
    "照亮最多 {ConfAction.11.number} 名敌人，造成攻击力 {ConfAction.11.damage_act1%} 的伤害。许多会{ConfBuff.6}，有些会{ConfBuff.11}。",
  ["{attlist.1.num%} less damage for {keep_time} seconds."] =
    "{keep_time} 秒内受到的伤害减少 {attlist.1.num%}。",
  ["Brannor takes {param%} of their damage on his shield for {keep_time} seconds."] =
    "{keep_time} 秒内，布兰诺用盾牌替他们承受 {param%} 的伤害。",
  ["Bleeds for {keep_time} seconds and loses {damage_act1%} of the attack in each. It adds up."] =
    "流血 {keep_time} 秒，每秒受到攻击力 {damage_act1%} 的伤害，可以叠加。",
  ["Heals {damage_act1%} of the attack every second, for {keep_time} seconds."] =
    "{keep_time} 秒内，每秒恢复攻击力 {damage_act1%} 的生命。",
  ["Burns for {keep_time} seconds: {damage_act1%} of the attack, twice a second."] =
    "燃烧 {keep_time} 秒，每秒两次受到攻击力 {damage_act1%} 的伤害。",
  ["Sees stars and uses no skills for {keep_time} seconds."] =
    "眼冒金星，{keep_time} 秒内不能用技能。",
  ["Walks in moss for {keep_time} seconds."] = "在苔藓里走 {keep_time} 秒。",
  ["{borrow_list.1.num} less attack for {keep_time} seconds. The toad has it."] =
    "{keep_time} 秒内攻击减少 {borrow_list.1.num}，都归了蟾蜍。",
  ["Is a sheep for {keep_time} seconds. The others do not laugh."] =
    "变成羊 {keep_time} 秒。别人不许笑。",
  ["Does nothing at all for {keep_time} seconds."] =
    "{keep_time} 秒内什么也做不了。",
  ["Floats about for {keep_time} seconds."] = "飘浮 {keep_time} 秒。",
  ["Behind the Door"] = "躲在门后",
  ["Shield First"] = "盾牌在前",
  ["Thorns"] = "荆棘",
  ["Warm Soup"] = "热汤",
  ["Singed"] = "烧焦",
  ["Dazzled"] = "眼花",
  ["Mossy Shoes"] = "苔藓鞋",
  ["Toll Paid"] = "已缴过路费",
  ["Woolly"] = "变羊",
  ["Cold Feet"] = "脚冷",
  ["Soap Bubble"] = "肥皂泡",

  -- The line-up
  ["In front"] = "前排", ["Behind"] = "后排", ["free"] = "空位",
  ["All together"] = "合计",
  ["Nobody stays at home."] = "谁也不留在家里。",
  ["A quiet evening, then."] = "那就安静地过一晚。",
  ["There is room for more."] = "还有位置。",
  ["Off we go"] = "走吧",

  -- Fights
  ["Lamps up!"] = "举灯！", ["Now!"] = "上！",
  ["Skip"] = "跳过",
  ["{0} against {1}"] = "{0} 对 {1}",
  ["Clonk"] = "哐当", ["Missed"] = "落空", ["Shrugged off"] = "无动于衷", ["Rage"] = "怒气", ["Immune"] = "免疫",
  ["Turn back?"] = "要回头吗？",
  ["They will still be here tomorrow."] = "明天它们还在这里。",
  ["Turn back"] = "回头", ["Stay"] = "留下",
  ["The road is clear"] = "路通了", ["Who taught you to dodge?"] = "谁教你躲的？",
  ["The stone stays"] = "石头还在", ["It has time. We had none."] = "它有时间，我们没有。",
  ["So that is how"] = "原来如此", ["I would have ducked."] = "换我就低头了。",
  ["{0} seconds. Nobody cried."] = "{0} 秒。没人哭。",
  ["{0} seconds. One needs a rest."] = "{0} 秒。有一位要休息。",
  ["{0} seconds. {1} need a rest."] = "{0} 秒。有 {1} 位要休息。",
  ["Found on the way"] = "路上捡到的",
  ["Again"] = "再来", ["Onward"] = "继续前进",

  -- Settings, and leaving
  ["Settings"] = "设置",
  ["Music"] = "音乐", ["Sounds"] = "音效", ["Picture"] = "画面", ["Language"] = "语言",
  ["Plain"] = "简单", ["Good"] = "良好", ["Fine"] = "精细",
  ["Made by the lamplighters"] = "点灯人制作",
  ["To the door"] = "回到门口",
  ["From now on we speak another language"] = "从现在起我们说中文",
  ["Leave the game?"] = "离开游戏？",
  ["The lamps will wait for you."] = "灯会等着你。",
  ["Leave"] = "离开",
  ["Tap to go on"] = "点击继续",

  -- Old Milestone falls
  ["Three hundred and eleven. Three hundred and twelve."] = "三百一十一。三百一十二。",
  ["Three hundred and... You made me lose count."] = "三百……你们害我数乱了。",
  ["Go on, then. It is uphill from here."] = "那就走吧。前面都是上坡。",

  -- The fair
  ["The fair"] = "集市", ["Fair"] = "赶集", ["Step up"] = "来玩吧", ["Back to the fair"] = "回到集市",
  ["Next time"] = "下次吧", ["Quite good"] = "还不错", ["Very good"] = "非常好", ["All lamps lit"] = "灯全亮了",
  ["{0} points"] = "{0} 分", ["{0} more than before"] = "比以前多 {0} 分", ["{0} m"] = "{0} 米",
  ["I saw all of it."] = "我全看见了。", ["I saw nothing."] = "我什么也没看见。",
  ["Somebody has sat on this level"] = "有人坐坏了这一关",

  ["Follow me!"] = "跟我来！", ["Brannor runs ahead, the others"] = "布兰诺跑在前面，其他人",
  ["run after him. Mind the doors."] = "跟在后面。当心那些门。", ["The parade"] = "游行",
  ["The long parade"] = "长长的游行", ["The last parade"] = "最后的游行", ["Runners"] = "人数", ["Way"] = "路程",
  ["All there. Somebody brought a drum."] = "都到齐了。还有人带了鼓。",
  ["They all remembered something else to do."] = "他们都想起了别的事。",

  ["Toll pinball"] = "过路弹珠", ["One ball, thirteen monsters."] = "一颗弹珠，十三只怪物。",
  ["They were asked to stand still."] = "请它们站着别动。", ["The meadow"] = "草地", ["The toll road"] = "收费路",
  ["Rush hour"] = "高峰时间", ["Points"] = "分数", ["Standing"] = "还站着", ["Balls"] = "弹珠",

  ["One long wick"] = "一根长灯芯", ["Light every lamp with one line."] = "一笔点亮所有的灯。",
  ["Lifting the match is cheating."] = "抬起火柴就算作弊。", ["The house"] = "小房子", ["The pie boat"] = "馅饼船",
  ["The big top"] = "大帐篷", ["Wicks left"] = "剩下的灯芯", ["Matches"] = "火柴", ["Show me"] = "给我看看",

  ["Chestnut drop"] = "落栗子", ["The chestnut knows where it wants"] = "栗子知道自己想去哪里。",
  ["to go. Nobody else does."] = "别人都不知道。", ["The old tree"] = "老树", ["Left of it"] = "偏左一点",
  ["Far left"] = "最左边", ["Won"] = "赢得", ["Chestnuts"] = "栗子", ["Gently"] = "轻轻地", ["Firmly"] = "用力地",
  ["Like Brannor"] = "像布兰诺那样",

  ["Pie thieves"] = "偷馅饼的贼", ["One rope round all the thieves."] = "用一根绳子圈住所有的贼。",
  ["Leave the constable out."] = "别把警官圈进去。", ["The market"] = "市场", ["Supper time"] = "晚饭时间",
  ["The whole gang"] = "全伙", ["Thieves"] = "贼", ["Pies"] = "馅饼", ["Ropes"] = "绳子",
  ["And the pies are still warm."] = "馅饼还是热的。", ["Somebody is missing."] = "少了一个。",
  ["Somebody should have seen that coming."] = "早该有人想到的。",
  ["The constable has questions."] = "警官有话要问。", ["The soup was meant for supper."] = "那锅汤本来是晚饭。",

  ["Kite weather"] = "放风筝的天气", ["Draw the way, and Tallow flies it."] = "画出路线，塔洛来飞。",
  ["He has signed nothing."] = "他什么也没签。", ["Over the mill"] = "飞过风车", ["An old friend"] = "老朋友",
  ["Nobody looks up"] = "没人抬头", ["Lanterns"] = "灯笼", ["String"] = "线", ["Up you go"] = "起飞吧",
  ["He has signed nothing, and he flew."] = "他什么也没签，就飞了。",
  ["Strawjack had the last word."] = "最后还是稻草人说了算。", ["That was not air."] = "那可不是空气。",
  ["The string was too short for that."] = "线太短了。",
}
