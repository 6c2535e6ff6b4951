-- How pictures of an evening are finished on strong devices: lamps and the sky shine over their edges.
return PostProcessProfile { name = "evening", bloom = { enabled = true, threshold = 0.66, intensity = 1.2 } }
