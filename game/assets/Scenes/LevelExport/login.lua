return Object "login" { Instance { of = "scene/login" } }
