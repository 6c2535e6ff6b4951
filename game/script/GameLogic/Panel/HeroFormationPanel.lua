-- Who stands where, laid out on the inn's table. Heroes are pulled from field to field, and out of the row below; the
-- board calls the functions from OnMovecharacter on.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Board")
require("GameLogic/Common/Town")
local HeroFormationPanel = {}

function HeroFormationPanel:OnShow()
  Stage.Enter()
  self.places = Board.Load()
  self.place.text = Bosses.Sign(Player.mile)
  self.board.OnLoadAvatarSceneComplete = function() self:ShowBoard(true) end
  self.board:AwakeByLua()
  self:ShowRow()
end
function HeroFormationPanel:OnClose()
  Stage.Leave()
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
  self.list:Clear()
  self.list:AddItem(#Player.heroes)
  for i, hero in ipairs(Player.heroes) do self.list:LuaChangeItem(i - 1, setmetatable({ hero = hero }, entry)) end
end

--- A tap: onto the first free field, or off the board.
function HeroFormationPanel:Toggle(hero)
  if Util.IsDoubled(hero.id) then return end
  local place = self:PlaceOf(hero.id)
  if place then
    self.places[place] = false
  elseif self:Count() < Board.kMost then
    for free, id in ipairs(self.places) do
      if not id then
        self.places[free] = hero.id
        break
      end
    end
  else
    return self:Refuse()
  end
  self:ShowBoard()
end
--- The board has a remark of its own.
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
  self.board:ShowAvatars(info, isFirst == true)
  self.board:CancelShowAttackTargetEffect()  -- nobody aims at an empty field
  self.board:ClearAimArrowHeroLinkEffects()
  self.board:DisapearAttackLinkEffect()
  self.remark.text = Say("A quiet evening, then.")
  self.board:ShowFormationAttackTarget(info)
  self.own.text, self.enemy.text = Player.Write(self:Strength(info.selfHeroes)), Player.Write(self:Strength(info.enemyHeroes))
  self.count.text = Say("{0} of {1}", self:Count(), Board.kMost)
  for index = self.list:GetMinInstanceIndex(), self.list:GetMaxInstanceIndex() do self.list:ChangeItem(index) end
end

function HeroFormationPanel:Strength(heroes)
  local all = 0
  for _, hero in ipairs(heroes) do
    local now = Player.Strength({ id = hero.templateId }, hero.level)
    all = all + now.health + 5 * now.attack + 5 * now.defence
  end
  return all
end

--- A finger has put somebody on a field.
function HeroFormationPanel:PutDown()
  Game.Common.Sound.SoundManager.GetInstance():PlaySound("ui_card_recover")
  self:ShowBoard()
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
  elseif not self.places[place] and self:Count() == Board.kMost then
    return self:Refuse()
  end
  self.places[place] = id
  self:PutDown()
end

--- From whoever was tapped to whom they would attack.
function HeroFormationPanel:OnClickcharacter(place, isEnemy)
  Util.Click()
  local info = Board.Info(self.places)
  self.board:CancelShowAttackTargetEffect()  -- this arrow would be lost among those of all
  self.board:ClearAimArrowHeroLinkEffects()
  local side = isEnemy and "enemyHeroes" or "selfHeroes"
  for _, hero in ipairs(info[side]) do
    if hero.pos == place - 1 then
      info[side] = { hero }  -- others may be of the same kind
      self.board:ShowAimArrowHeroLinkEffect(info, hero.templateId, not isEnemy, "fx_ui/fx_aim_arrow")
      self.remark.text = Say(ConfHero[hero.templateId].desc)
    end
  end
end
function HeroFormationPanel:OnClickClickableCharacter(place, isEnemy)
  self:OnClickcharacter(place, isEnemy)
end
function HeroFormationPanel:OnDragStartedcharacter()
  self.board:ClearAimArrowHeroLinkEffects()
end
function HeroFormationPanel:OnPickUp() end

--- How many aim at each place; places count from 0 here.
function HeroFormationPanel:OnSetAttackedNum(own)
  local most, who = 0, nil
  for place, count in pairs(own) do
    local id = self.places[place + 1]
    if id and count > most then most, who = count, id end
  end
  if who and most > 1 then
    self.remark.text = Say("{0} of them aim at {1}.", most, Say(ConfHero[who].short_name))
  else
    self.remark.text = Say(Bosses.Of(Player.mile).asks)
  end
end

-- --- And go -----------------------------------------------------------------------------------------------------------

function HeroFormationPanel:OnClickAgain()
  self.places = Board.Load()
  self:ShowBoard()
end
function HeroFormationPanel:OnClickReady()
  if self:Count() == 0 then return Util.Notice("A quiet evening, then.") end
  Board.Save(self.places)
  Town.SetOut()
end

return HeroFormationPanel
