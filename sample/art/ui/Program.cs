/*
 * Draws the pictures of the set and writes them as PNG files, list by list, into folders of the
 * art tree. Write goes through Picture.Write, which also writes or deletes the packer's notes; the
 * two loops call WritePng and leave notes alone. Sources.Art comes from the source path recorded
 * at compile time, so the working directory plays no part.
 */
using System.IO;
using Drawing;

// dotnet run --project sample/art/ui: draws the pictures again after a change here.
Write("ui/Resources", [.. Surfaces.All, .. Controls.All, .. Items.All, .. Icons.All, Faces.Sheet]);
Write("ui/Resources/digits", Digits.All);
Write("BundleResources/UI/Battle", Controls.Places);
Write("BundleResources/UI/Level", [Charts.Shore, .. Surfaces.InLevel]);
Write("BundleResources/UI/Flame", Flames.All);
Write("BundleResources/UI/EquipIcon", [Items.Equip, .. BattleIcons.Things("EquipIcon")]);
Write("BundleResources/UI/Prop", [Items.Prop, Items.Rune, Items.FoundWish, .. Items.Stones, .. BattleIcons.Things("Prop")]);
Write("BundleResources/UI/BattleIcon/SkillIcon", BattleIcons.Tiles("SkillIcon", size: 88));
Write("BundleResources/UI/BattleIcon/BuffIcon", BattleIcons.Tiles("BuffIcon", size: 40));
Write("BundleResources/UI/NodeIcon", BattleIcons.Tiles("NodeIcon", size: 52));
Write("BundleResources/UI/DomainIcon", BattleIcons.Tiles("DomainIcon", size: 84, roundness: 0.5f));

// These need no notes, because their folders have a pictures.txt of their own.
foreach (var picture in Faces.All) picture.WritePng(Path.Combine(Sources.Art, "ui/Resources/icons"));
foreach (var picture in Items.InChat) picture.WritePng(Path.Combine(Sources.Art, "BundleResources/UI/ChatIcon"));

// The folder is relative to Sources.Art; it is created if missing, and a picture of the same name
// is overwritten.
static void Write(string folder, params Picture[] pictures)
{
    foreach (var picture in pictures) picture.Write(Path.Combine(Sources.Art, folder));
}
