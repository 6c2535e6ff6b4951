-- The scenes of the idle sites: row 1 is that of the sites 1000 to 1999.
ConfSiteMap = {
  keys = {1},

  [1] = {id = 1, name = "Old Road", site_start_id = {1001}, site_end_id = 1010, scene = 1},
}
