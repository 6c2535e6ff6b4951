-- The scenes of the idle sites: row 1 is that of the sites 1000 to 1999.
ConfSiteMap = {
  keys = {1, 2},

  [1] = {id = 1, name = "Old Road", site_start_id = {1001}, site_end_id = 1010, scene = 1},
  [2] = {id = 2, name = "Long Road", site_start_id = {2001}, site_end_id = 2003, scene = 4},
}
