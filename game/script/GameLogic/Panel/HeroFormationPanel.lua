-- Who stands where, laid out on the inn's table. Heroes are pulled from field to field, and out of the row below; the
-- board calls the functions from OnMovecharacter on. Each change counts at once.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Board")
require("GameLogic/Common/Fights")
require("GameLogic/Common/Finger")
local HeroFormationPanel = {}

local kField, kRow = 1.5, -8.9  -- on the table: half the side of a field, and where the row below begins (z)

function HeroFormationPanel:OnShow()
  Stage.Enter()
  self.places, self.before = Board.Load(), Board.Load()
  self.place.text = Bosses.Sign(Player.mile)
  self.board.OnLoadAvatarSceneComplete = function() self:ShowBoard(true) end
  self.board:AwakeByLua()
  self:ShowRow()
end
function HeroFormationPanel:OnClose()
  Stage.Leave()
  IdleBattle.Follow()
end

-- --- The row below ----------------------------------------------------------------------------------------------------

function HeroFormationPanel:PlaceOf(id)
  for place, other in ipairs(self.places) do
    if other == id then return place end
  end
end
function HeroFormationPanel:Count()
  local count = 0
  for _, id in ipairs(self.places) do count = count + (id and 1 or 0) end
  return count
end

function HeroFormationPanel:ShowRow()
  local entry = {
    isChosen = function(hero) return self:PlaceOf(hero.id) ~= nil end, choose = function(hero) self:Toggle(hero) end,
    pull = function(hero) self:Pull(hero) end, drop = function() self.board:OnDestroyDragObj() end,
  }
  entry.__index = entry
  local heroes = {}
  for i, hero in ipairs(Player.heroes) do heroes[i] = setmetatable({ hero = hero }, entry) end
  Util.Fill(self.list, heroes)
end

--- A tap: onto the first free field, or off the board.
function HeroFormationPanel:Toggle(hero)
  if Util.IsDoubled(hero.id) then return end
  local place = self:PlaceOf(hero.id)
  if place then
    self.places[place] = false
  elseif self:Count() < Player.kMost then
    for free, id in ipairs(self.places) do
      if not id then
        self.places[free] = hero.id
        break
      end
    end
  else
    return self:Refuse()
  end
  self:Change()
end
function HeroFormationPanel:Refuse()
  self:ShowBoard()
  self.remark.text = Say("Five fit on a cart. Not more.")
end

function HeroFormationPanel:Pull(hero)
  self.board:OnGenerateDragObj(hero.id, Board.Figure(hero, 1), false)
end

-- --- The board --------------------------------------------------------------------------------------------------------

function HeroFormationPanel:ShowBoard(isFirst)
  local info = Board.Info(self.places)
  self.held = nil
  self.board:ShowAvatars(info, isFirst == true)
  self:ShowAims(info)
  self.remark.text = Say(self:Count() == 0 and "A quiet evening, then." or Bosses.Asks(Player.mile))
  self.own.text, self.enemy.text = Say("Level {0}", Player.WholeLevel()), Say("Level {0}", Bosses.Level(Player.mile))
  self.boss.text, self.hint.text = FightResult.Ahead("Boss")
  self.count.text = Say("{0} of {1}", self:Count(), Player.kMost)
  Util.Refresh(self.list)
end
--- Each change is kept, and one sees what comes of it.
function HeroFormationPanel:Change()
  Board.Save(self.places)
  self:ShowBoard()
  self:TellAim()
end

--- Lines from everybody to whom they go for, and an arrow that stays from each of the others.
function HeroFormationPanel:ShowAims(info)
  self.board:CancelShowAttackTargetEffect()
  self.board:ClearAimArrowHeroLinkEffects()
  self.aims = Board.Aims(info)
  for _, aim in ipairs(self.aims) do
    self.board:ShowHeroAttackTarget(aim.from, { aim.to }, aim.isOwn)
    if not aim.isOwn then self:Point(aim) end
  end
end
function HeroFormationPanel:Point(aim)
  local info = aim.isOwn and { selfHeroes = { aim.from }, enemyHeroes = { aim.to } }
    or { selfHeroes = { aim.to }, enemyHeroes = { aim.from } }
  local line = aim.isOwn and "fx_ui/fx_aim_arrow" or "fx_bz_red_line_lod"
  self.board:ShowAimArrowHeroLinkEffect(info, aim.from.templateId, aim.isOwn, line)
end

local function Name(figure) return Player.NameOf(figure.templateId) end
--- Who is in for it most.
function HeroFormationPanel:TellAim()
  local counts, most = {}, nil
  for _, aim in ipairs(self.aims) do
    if not aim.isOwn then
      counts[aim.to] = (counts[aim.to] or 0) + 1
      if not most or counts[aim.to] > counts[most.to] then most = aim end
    end
  end
  if not most then return end
  self.remark.text = counts[most.to] > 1 and Say("{0} of them aim at {1}.", counts[most.to], Name(most.to))
    or Say("{0} goes for {1}.", Name(most.from), Name(most.to))
end

--- A finger has put somebody on a field.
function HeroFormationPanel:PutDown()
  Game.Common.Sound.SoundManager.GetInstance():PlaySound("ui_card_recover")
  self:Change()
end

--- Whoever stood there goes where the other one came from.
function HeroFormationPanel:OnMovecharacter(from, to, isEnemy)
  if isEnemy or not self.places[to] and self.places[to] ~= false then return end
  self.places[from], self.places[to] = self.places[to], self.places[from]
  self:PutDown()
end

function HeroFormationPanel:OnPlaceHero(id, place, isEnemy)
  if isEnemy then return self:ShowBoard() end
  local before = self:PlaceOf(id)
  if before then
    self.places[before] = self.places[place]
  elseif not self.places[place] and self:Count() == Player.kMost then
    return self:Refuse()
  end
  self.places[place] = id
  self:PutDown()
end

--- Only from whoever was tapped to whom they go for.
function HeroFormationPanel:OnClickcharacter(place, isEnemy)
  Util.Click()
  self.board:CancelShowAttackTargetEffect()  -- this arrow would be lost among those of all
  self.board:ClearAimArrowHeroLinkEffects()
  for _, aim in ipairs(self.aims) do
    if aim.from.pos == place - 1 and aim.isOwn ~= isEnemy then
      self:Point(aim)
      self.remark.text = Say("{0} goes for {1}.", Name(aim.from), Name(aim.to))
    end
  end
  if isEnemy then self.remark.text = Say(Bosses.Asks(Player.mile)) end
end
function HeroFormationPanel:OnClickClickableCharacter(place, isEnemy)
  self:OnClickcharacter(place, isEnemy)
end
--- The arrows go along with whoever is pulled over the board.
function HeroFormationPanel:OnPickUp(place)
  self.held, self.over = place, place
end
--- Beside the board: back into the row, or to where they stood.
function HeroFormationPanel:LetGo()
  if not self.isOverRow then return self:ShowBoard() end
  self.places[self.held] = false
  self:PutDown()
end
function HeroFormationPanel:Update()
  if not self.held then return end
  if Finger.Now() ~= "held" then return self:LetGo() end
  local point, over = self.board:GetHeroTransformByPos(self.held - 1, false).position, self.over
  self.isOverRow = point.z < kRow
  for place = 1, 16 do
    local way = point - self.board:GetFormationPosTransform(false, place - 1)
    if math.abs(way.x) < kField and math.abs(way.z) < kField then over = place end
  end
  if over == self.over then return end
  self.over = over
  local places = table.move(self.places, 1, 16, 1, {})
  places[self.held], places[over] = places[over], places[self.held]
  self.board:TempMovecharacter(self.held - 1, over - 1, true)
  self:ShowAims(Board.Info(places))
  self:TellAim()
end

-- --- And go -----------------------------------------------------------------------------------------------------------

function HeroFormationPanel:OnClickAgain()
  self.places = table.move(self.before, 1, 16, 1, {})
  self:Change()
end
function HeroFormationPanel:OnClickReady()
  if self:Count() == 0 then return Util.Notice("A quiet evening, then.") end
  Game.Common.GameUIManager.GetInstance():ReturnMainUIScene()
  Fights.WakeBoss()
end

return HeroFormationPanel
