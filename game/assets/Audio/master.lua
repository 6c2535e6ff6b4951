-- All that is heard goes through this group.
return AudioGroup { name = "Master" }
