return (use "scene/blades")("pale_grass", {"#8FA598", "#7C9488", "#A3B7A6"})
