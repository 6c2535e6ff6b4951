-- Heroes who have joined are about from then on, each by the name of their model, and in what they wear.
require("GameLogic/Common/Outfits")
local Guests = {}

function Guests:OnEnable()
  for _, id in ipairs(ConfHero.keys) do
    local guest = self[ConfModel[ConfHero[id].model_id].model_name]
    if guest then
      guest:SetActive(Player.Find(id) ~= nil)
      Outfits.Dress(guest, id)
    end
  end
end

return Guests
