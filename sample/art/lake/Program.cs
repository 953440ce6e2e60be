/*
 * Draws the lake pictures and sends them to folders under Sources.Art and its parent; the poster
 * goes out through both Write and WritePng.
 */
using System.IO;
using Drawing;

// dotnet run --project sample/art/lake: draws the pictures again after a change here.
var folder = Path.Combine(Sources.Art, "lake");
foreach (var picture in (Picture[])[.. Heavens.All, .. Shore.All, SkyLantern.Picture]) picture.Write(folder);
Title.Unlit.Write(Path.Combine(Sources.Art, "title"));
Festival.Garland.Write(Path.Combine(Sources.Art, "menu"));
Festival.Poster.Write(Path.Combine(Sources.Art, "BundleResources", "UI", "BigAssets"));

var sample = Path.Combine(Sources.Art, "..");
// Lit and Finer bear the same names as Unlit and SkyLantern.Picture, hence separate folders.
Title.Lit.Write(Path.Combine(sample, "update", "art", "title"));
SkyLantern.Finer.Write(Path.Combine(sample, "update", "art", "lake"));
Festival.Poster.WritePng(Path.Combine(sample, "service", "Pictures"));
