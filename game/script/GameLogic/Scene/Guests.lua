-- Heroes who have joined on the way are about from then on, each by the name of their model.
require("GameLogic/Common/Player")
require("GameConfig/Data/ConfModel")
local Guests = {}

function Guests:OnEnable()
  for _, id in ipairs(ConfHero.keys) do
    local guest = self[ConfModel[ConfHero[id].model_id].model_name]
    if guest then guest:SetActive(Player.Find(id) ~= nil) end
  end
end

return Guests
