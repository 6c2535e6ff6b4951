return (use "scene/blades")("dry_grass", {"#E3C871", "#CFAE5A", "#F0DC94"})
