using System.IO;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The tab "Portraits": a card with the three pictures for each character and pet.</summary>
public sealed class PortraitsPage : CastPage
{
    const string Pictures = "BundleResources/UI";

    public SceneObject card = null!;
    public Transform grid = null!;

    protected override void Fill()
    {
        foreach (var character in SDCharacter.GetIntEleMap()!.Values.Cast<SDCharacter>())
        {
            if (SDCharacterModel.GetElement(character.ModleID).OrLog(character.ModleID) is { } model)
                AddCard(character.Name, model.PicturePath, model.DialogueHeadPath, model.HeadPath);
        }

        // A pet's row has no columns for pictures, so they are found by its template's name.
        foreach (var pet in SDCharacterPetModel.GetIntEleMap()!.Values.Cast<SDCharacterPetModel>())
        {
            string file = Path.GetFileNameWithoutExtension(pet.PrefabPath) + ".png";
            AddCard(pet.PetName, $"{Pictures}/Picture/{file}", $"{Pictures}/Dialogue/{file}", $"{Pictures}/Head/{file}");
        }
    }

    void AddCard(string name, string picture, string dialogue, string head)
    {
        var copy = SceneObject.Copy(card, grid).Transform;
        copy.Name = name;
        copy.Find("Title")!.Get<Label>()!.Text = name;
        Show("Picture", picture);
        Show("Dialogue/Image", dialogue);
        Show("Head/Image", head);

        void Show(string part, string path) =>
            copy.Find(part)!.Get<Image>()!.Sprite = ResourcesLoad.LoadObject(path, typeof(Sprite)) as Sprite;
    }
}
