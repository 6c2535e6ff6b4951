-- A sector of the ground between two distances: the outer and the inner disc, and the edges on both sides.
local color = (use "Effect/parts").color

--- A picture that lies on the ground and stays.
local function Ground(shader, position)
  return Object "picture" {
    position = position,
    ParticleSystem {
      materials = { Material { shader = "Kestrim/Particles/" .. shader } }, castShadows = false, receiveShadows = false,
      flat = true, loop = true, duration = 60, rate = 0, burst = 1, startLifetime = 60, startSpeed = 0, startSize = position and 1 or 2,
      startColor = color.honey, endColor = color.honey,
    },
  }
end

return Object "area_sector" {
  layer = "Effect",
  Object "waiceng" { Ground "Additive Angle Disc" },
  Object "neiceng" { Ground "Additive Angle Disc" },
  Object "radius_left" { Ground("Additive Distance", {0, 0, 0.5}) },
  Object "radius_right" { Ground("Additive Distance", {0, 0, 0.5}) },
}
