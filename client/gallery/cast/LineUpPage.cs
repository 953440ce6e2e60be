/*
 * Stands the table's characters in two rows, pins a name to each, and plays a chosen clip on all
 * of them but the pet. The base class calls Fill, where Enlist and CreatePet hand their figures to
 * Arrange, which sets their places and records them in _tags. Enlist also collects the characters
 * in _characters, from which the clip buttons are made and on which PlayOnAll acts.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The tab "Cast": every row of SDCharacter and the pet, with a button for each clip.</summary>
public sealed class LineUpPage : CastPage
{
    /// <summary>
    /// Ids below this become heroes and the rest foes: 199 is a hero, 200 a foe.
    /// </summary>
    const int FirstFoeId = 200;

    /// <summary>The middles of the two rows, on the ground.</summary>
    public Transform heroRow = null!, foeRow = null!;

    public float rowWidth = 12;
    public SceneObject nameTag = null!;
    public ButtonRows clipButtons = null!;

    readonly List<KZCharacterBase> _characters = [];
    readonly List<(Transform Tag, Vector3 Place)> _tags = [];

    /// <param name="Room">Its share of the row's width.</param>
    sealed record Figure(Transform Root, string Name, float Room);

    protected override void Fill()
    {
        int[] ids = [.. SDCharacter.GetIntEleMap()!.Keys];
        // CreateHero needs the lambda, since a method with an optional parameter doesn't fit
        // Select as a bare name.
        Arrange(heroRow, [.. CreatePet(), .. Enlist(ids.Where(id => id < FirstFoeId).Select(id => CreateHero(id)))]);
        Arrange(foeRow, [.. Enlist(ids.Where(id => id >= FirstFoeId).Select(CreateFoe))]);

        // Must follow both rows: Enlist is lazy and fills _characters only while the arrays above
        // are built.
        var clips = _characters.SelectMany(character => character.playableGraphComponent!.GetAllNameFromBindingClips()).Distinct();
        foreach (var button in clipButtons.Fill([.. clips])) button.Get<Button>()!.Clicked.Add(() => PlayOnAll(button.Name));
    }

    protected override void LateStep()
    {
        // Repeated each frame, because a fixed point of the scene moves on the canvas when the
        // camera does.
        foreach (var (tag, place) in _tags) Pin(tag, place);
    }

    void PlayOnAll(string clip)
    {
        // A character without the clip idles, rather than going on with the one before.
        foreach (var character in _characters)
            character.Get<Performer>()!.Play(character.CouldRunStateAnim(clip) ? clip : KZPlayableGraphBindingComponent.IdleClip);
    }

    /// <summary>
    /// Skips characters that couldn't be created. Each one kept gets its Performer here, which
    /// PlayOnAll relies on.
    /// </summary>
    IEnumerable<Figure> Enlist(IEnumerable<KZCharacterBase?> characters)
    {
        foreach (var character in characters)
        {
            if (!character) continue;
            character.Object.Add<Performer>();
            _characters.Add(character);
            yield return new(character.Transform, character.SDData.Name, Room: 1 + character.runData.iBulk);
        }
    }

    static IEnumerable<Figure> CreatePet()
    {
        var crow = KZEntityFactory.getInstance.CreateCrow();
        if (!crow) yield break;

        // It flies behind its root, and here it is to be above its name.
        var top = crow.Get<KZPrefabNodeBindingComponent>()!.FindTransformByName("top")!;
        // With the root at 0, the crow at x 1 and "top" at x 3, the local x becomes -2, so "top"
        // comes to stand over the root.
        crow.Transform.LocalPosition = new(crow.Transform.Position.x - top.Position.x, 0, 0);
        var row = SDCharacterPetModel.GetElement(SDHelper.GetSDConfigValueInt("NessaPetModel"))!;
        // The parent is the figure's root, as Arrange would overwrite the offset if it moved the
        // crow itself.
        yield return new(crow.Transform.Parent!, row.PetName, Room: 1.5f);
    }

    void Arrange(Transform row, Figure[] figures)
    {
        // Rooms of 1.5, 1 and 1.5 in a width of 12 give a unit of 3, so the figures stand at
        // -3.75, 0 and 3.75 from the row's middle.
        float unit = rowWidth / figures.Sum(figure => figure.Room);
        float left = -rowWidth / 2;
        foreach (var figure in figures)
        {
            var place = row.Position + new Vector3(left + figure.Room * unit / 2, 0, 0);
            left += figure.Room * unit;
            figure.Root.Position = place;

            var tag = SceneObject.Copy(nameTag, Transform);
            tag.GetBelow<Label>()!.Text = figure.Name;
            _tags.Add((tag.Transform, place));
        }
    }
}
