-- The player's heroes in all that they can wear, each { figure, name of the model, path }. Where they stand below one object,
-- Outfits.Dress shows the right one.
local looks = {}
for _, hero in ipairs {
  { "tallow", "snow", "moss", "parade" }, { "brannor", "plaid", "tent", "toll" }, { "sirelle", "fern", "dusk", "harvest" },
  { "ulm", "plum", "pie", "stone" }, { "wolf", "frost", "paint", "grandfather" }, { "dally", "rain", "plum", "teapot" },
  { "linden", "heather", "clover", "night" }, { "gable", "thatch", "tiles" }, { "velvet", "dusk", "rose" },
  { "duchess", "swan", "pond" }, { "snuffer_awake" },
} do
  local name = hero[1]
  looks[#looks + 1] = { name, name, "figure/" .. name }
  for i = 2, #hero do
    local model = name .. "_" .. hero[i]
    looks[#looks + 1] = { name, model, "figure/" .. name .. "/" .. model }
  end
end
return { all = looks }
