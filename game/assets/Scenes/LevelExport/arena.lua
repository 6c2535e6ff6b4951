return Object "arena" { Instance { of = "scene/arena" } }
