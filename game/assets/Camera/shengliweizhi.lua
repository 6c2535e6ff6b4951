-- Where the winners stand: the best in front, the others to both sides of it; the larger they are, the further apart.

local function Place(number, x, z, base, further)
  further = further or 0
  return Object("place" .. number) {
    position = {x, 0, z},
    PointData { minRadius = 0.6, maxRadius = 3, minDistance = 1.2 + further, maxDistance = 2.8 + further, baseIndex = base },
  }
end

return Object "shengliweizhi" {
  WinPos { positions = {"place1", "place2", "place3", "place4", "place5"}, render = "ground" },
  Object "place1" {},
  Place(2, -1.3, -0.5, 1), Place(3, 1.3, -0.5, 1, 0.4), Place(4, -2.5, -1.1, 2), Place(5, 2.5, -1.1, 3, 0.8),
  Object "ground" {
    position = {0, 0.07, -0.4},
    Renderer {
      mesh = Mesh { shapes = { { shape = "Cylinder", size = {8, 0.02, 4.4}, color = "#FFF6E3" } } },
      materials = { Material { shader = "Scene/Particle", _TintColor = {0.96, 0.75, 0.23, 0} } },  -- comes with the winners
      castShadows = false,
    },
  },
}
