-- How large the atlases are into which icons are drawn, and their cells.
ConfAtlasGroup = {
  keys = {"item_small_icon"},

  item_small_icon = {id = "item_small_icon", atlas_width = 1024, atlas_height = 1024, sprite_width = 100, sprite_height = 100},
}
