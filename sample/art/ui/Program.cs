using System.IO;
using Drawing;

// dotnet run --project sample/art/ui: draws the pictures again after a change here.
Write("ui/Resources", [.. Surfaces.All, .. Controls.All, .. Items.All, .. Icons.All, Faces.Sheet]);
Write("ui/Resources/icons", Faces.All);
Write("ui/Resources/digits", Digits.All);
Write("BundleResources/UI/Battle", Controls.Places);
Write("BundleResources/UI/Level", [Charts.Shore, .. Surfaces.InLevel]);
Write("BundleResources/UI/Flame", Flames.All);
Write("BundleResources/UI/ChatIcon", Items.InChat);
Write("BundleResources/UI/EquipIcon", [Items.Equip, .. BattleIcons.Things("EquipIcon")]);
Write("BundleResources/UI/Prop", [Items.Prop, Items.Rune, Items.FoundWish, .. Items.Stones, .. BattleIcons.Things("Prop")]);
Write("BundleResources/UI/BattleIcon/SkillIcon", BattleIcons.Tiles("SkillIcon", size: 88));
Write("BundleResources/UI/BattleIcon/BuffIcon", BattleIcons.Tiles("BuffIcon", size: 40));
Write("BundleResources/UI/NodeIcon", BattleIcons.Tiles("NodeIcon", size: 52));
Write("BundleResources/UI/DomainIcon", BattleIcons.Tiles("DomainIcon", size: 84, roundness: 0.5f));

static void Write(string folder, params Picture[] pictures)
{
    foreach (var picture in pictures) picture.Write(Path.Combine(Sources.Art, folder));
}
