return Object "old_road" { Instance { of = "scene/old_road" } }
