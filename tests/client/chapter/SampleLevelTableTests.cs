/*
 * Walks through the level tables of the sample package and looks up what their rows name: next
 * events, abilities, items, packs, sounds, pictures and templates. The package has to be open and
 * the tables started before the first row is read. The helpers add a line to the shared Missing
 * list instead of asserting, so one run can report many gaps, and the test asserts once at its end
 * that the list is empty. ExpectNext and ExpectAbility choose the table by the row's type and pass
 * the id on to the narrower helpers.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>An event that names something missing ends early, and the journey would stop there.</summary>
public sealed class SampleLevelTableTests(SamplePackage sample) : TableReferences, IClassFixture<SamplePackage>
{
    [Fact]
    public void All_that_the_level_tables_name_exists()
    {
        using var game = new TestGame(options => options with { Package = sample.File, Scene = "" });
        TestTables.Start();

        // All these rows say in the same three columns what comes next.
        dynamic[] steps =
        [
            .. Rows<SDLevelEvent>(SDLevelEvent.GetIntEleMap()), .. Rows<SDNodeType>(SDNodeType.GetStrEleMap()),
            .. Rows<SDLevelTrigger>(SDLevelTrigger.GetStrEleMap()), .. Rows<SDLevelBattle>(SDLevelBattle.GetStrEleMap()),
            .. Rows<SDLevelDialogue>(SDLevelDialogue.GetStrEleMap()), .. Rows<SDLevelChoice>(SDLevelChoice.GetStrEleMap()),
            .. Rows<SDLevelDragButton>(SDLevelDragButton.GetStrEleMap()), .. Rows<SDLevelReel>(SDLevelReel.GetStrEleMap()),
            .. Rows<SDLevelTrade>(SDLevelTrade.GetStrEleMap()), .. Rows<SDLevelCargoPack>(SDLevelCargoPack.GetIntEleMap()),
        ];
        // The rows are dynamic, so the three columns are bound by name at run time. A column that
        // is renamed in one table fails here when the test runs, not when it is compiled.
        foreach (var row in steps) ExpectNext(row, row.NextType, row.NextID, row.PreEffect);

        foreach (var row in Rows<SDLevelEvent>(SDLevelEvent.GetIntEleMap()))
        {
            ExpectTemplate(row.ID, row.PrefabPath);
            // Zero or less means no model and isn't looked up. Ids go to Expect as text, so the
            // number 12 becomes "12" here and Int turns it back into 12.
            if (row.CharacterEventModelID > 0) Expect(row.ID, Int(SDCharacterEventModel.GetElement), $"{row.CharacterEventModelID}");
        }
        foreach (var row in Rows<SDCharacterEventModel>(SDCharacterEventModel.GetIntEleMap())) ExpectTemplate(row.ID, row.PrefabPath);
        foreach (var row in Rows<SDLevelTrigger>(SDLevelTrigger.GetStrEleMap())) ExpectAbility(row.ID, row.AbilityID, row.AbilityPara);
        foreach (var row in Rows<SDLevelBattle>(SDLevelBattle.GetStrEleMap()))
        {
            Expect(row.BattleID, SDChapterBattle.GetElement, row.BattleID);
            ExpectPacks(row.BattleID, row.DropPackID);
            Expect(row.BattleID, SDSound.GetElement, row.WwisePlayEvent, row.WwiseStopEvent);
        }
        // Either side of a dialogue may be without a figure, which is a model of zero or less.
        // Otherwise the picture is found in two steps, from the model's row to its head path.
        foreach (var row in Rows<SDLevelDialogue>(SDLevelDialogue.GetStrEleMap()))
            foreach (int model in new[] { row.LeftCharacterModel, row.RightCharacterModel })
                if (model > 0) ExpectPicture(row.ID, SDCharacterModel.GetElement(model)?.DialogueHeadPath);
        foreach (var row in Rows<SDLevelDragButton>(SDLevelDragButton.GetStrEleMap())) ExpectTemplate(row.ID, row.Icon);
        foreach (var row in Rows<SDLevelReel>(SDLevelReel.GetStrEleMap())) ExpectTemplate(row.ID, row.PrefabPath);

        // Read once because it serves twice: its rows name items, and the trades below name its
        // packs. A trade holds a CargoPackID, not the row's SN, so the list is searched instead of
        // using a key.
        var cargo = Rows<SDLevelCargoPack>(SDLevelCargoPack.GetIntEleMap());
        foreach (var row in cargo) ExpectItem(row.SN, row.ItemType, row.ItemID);
        foreach (var row in Rows<SDLevelTrade>(SDLevelTrade.GetStrEleMap()))
            Expect(row.ID, id => cargo.Find(good => good.CargoPackID == id),
                row.cargoPackID1, row.cargoPackID2, row.cargoPackID3, row.cargoPackID4, row.cargoPackID5, row.cargoPackID6);
        foreach (var row in Rows<SDDropPack>(SDDropPack.GetIntEleMap())) ExpectItem(row.SN, row.ItemType, row.ItemID);
        foreach (var row in Rows<SDAltar>(SDAltar.GetStrEleMap()))
        {
            Expect(row.ID, Int(SDItemProps.GetElement), row.PlugID);
            Expect(row.ID, SDLevelTrigger.GetElement, row.NextID);
            // Both ends belong to the range: 3 to 5 looks up 3, 4 and 5. An end below the
            // beginning looks up nothing.
            for (int id = row.BeginCombSN; id <= row.EndCombID; id++) Expect(row.ID, Int(SDSlotComb.GetElement), $"{id}");
        }
        foreach (var row in Rows<SDSlotComb>(SDSlotComb.GetIntEleMap())) ExpectAbility(row.SN, row.AbilityID, row.AbilityPara);

        foreach (var row in Rows<SDCharacter>(SDCharacter.GetIntEleMap())) Expect(row.ID, SDDomainPage.GetElement, row.Domains);
        foreach (var row in Rows<SDDomainPage>(SDDomainPage.GetStrEleMap()))
        {
            Expect(row.ID, SDDomain.GetElement, row.DomainList);
            ExpectTemplate(row.ID, row.Background);
            ExpectPicture(row.ID, row.Icon);
        }
        foreach (var row in Rows<SDDomain>(SDDomain.GetStrEleMap()))
        {
            Expect(row.ID, SDDomain.GetElement, row.PreDomain);
            Expect(row.ID, SDBattleTrigger.GetElement, row.TriggerID);
            ExpectPicture(row.ID, row.Icon);
        }
        Assert.Empty(Missing);
    }

    /// <summary>
    /// Adapts a table with number keys to Expect, which passes ids as text. Text that is no number
    /// makes int.Parse throw rather than return null.
    /// </summary>
    static Func<string, T?> Int<T>(Func<int, T?> find) => id => find(int.Parse(id));

    /// <summary>
    /// Checks the effect before the event for each row, whatever its type, and then the id in the
    /// table that belongs to the type. A type without a case here leaves its id unchecked.
    /// </summary>
    void ExpectNext(StaticDataBase owner, int type, string id, string preEffect)
    {
        Expect(owner, SDInterEventIndex.GetElement, preEffect);
        switch ((KZNextEvent.Type)type)
        {
            case KZNextEvent.Type.Trigger: Expect(owner, SDLevelTrigger.GetElement, id); break;
            case KZNextEvent.Type.Battle: Expect(owner, SDLevelBattle.GetElement, id); break;
            case KZNextEvent.Type.DragButton:
                // The id names a pack here and not a row, so one button with that DragButtonPackID
                // is enough.
                Expect(owner,
                    pack => Rows<SDLevelDragButton>(SDLevelDragButton.GetStrEleMap()).Find(row => row.DragButtonPackID == pack), id);
                break;
            case KZNextEvent.Type.Trade: Expect(owner, SDLevelTrade.GetElement, id); break;
            case KZNextEvent.Type.Dialogue: Expect(owner, SDLevelDialogue.GetElement, id); break;
            case KZNextEvent.Type.Choice:
                // The id is again a pack, and its size counts too: 2, 3 or 4 options pass, while 1
                // or 5 are reported. A pack that doesn't exist has 0 options and is reported by
                // the same test.
                int options = Rows<SDLevelChoice>(SDLevelChoice.GetStrEleMap()).Count(row => row.ChoicePackID == id);
                if (options is < 2 or > 4) Missing.Add($"{owner}: the choice {id} has {options} options");
                break;
            case KZNextEvent.Type.Altar: Expect(owner, SDAltar.GetElement, id); break;
            case KZNextEvent.Type.Reel: Expect(owner, SDLevelReel.GetElement, id); break;
        }
    }

    void ExpectAbility(object owner, string ability, string param)
    {
        // Has to come before Enum.Parse, which throws for a name that the enum doesn't have.
        if (SDHelper.GetSDIsZeroString(ability)) return;
        var cells = ConvertHelper.AToStrArray(param);
        switch (Enum.Parse<KZAbilityType>(ability))
        {
            case KZAbilityType.GetProp: ExpectPacks(owner, param); break;
            case KZAbilityType.GetChar: Expect(owner, Int(SDCharacter.GetElement), param); break;
            case KZAbilityType.EventNew: Expect(owner, Int(SDLevelEvent.GetElement), cells[0]); break;
            case KZAbilityType.GetItem:
                // Each item takes three cells, of which the first is the type and the third the
                // id. The cells 1, 5, 20, 2, 1, 31 check id 20 of type 1 and id 31 of type 2. A
                // last group with fewer than three cells throws at item[2].
                foreach (var item in cells.Chunk(3)) ExpectItem(owner, int.Parse(item[0]), int.Parse(item[2]));
                break;
        }
    }

    /// <summary>
    /// A pack exists if at least one row carries its DropPackID. What those rows hold is checked by
    /// the test's own loop over SDDropPack.
    /// </summary>
    void ExpectPacks(object owner, string packs) =>
        Expect(owner, id => Rows<SDDropPack>(SDDropPack.GetIntEleMap()).Find(row => row.DropPackID == id), packs);

    /// <summary>
    /// Only equipment and props are looked up, each in its own table. Ids of other types pass
    /// unchecked.
    /// </summary>
    void ExpectItem(object owner, int type, int id)
    {
        if ((KZItem.Type)type == KZItem.Type.Equip) Expect(owner, Int(SDEquip.GetElement), $"{id}");
        if ((KZItem.Type)type == KZItem.Type.Prop) Expect(owner, Int(SDItemProps.GetElement), $"{id}");
    }

    /// <summary>
    /// A zero path means that the row has no template, which is allowed. Any other path must load
    /// as a SceneObject.
    /// </summary>
    void ExpectTemplate(object owner, string path)
    {
        if (!SDHelper.GetSDIsZeroString(path) && !ResourcesLoad.LoadObject(path, typeof(SceneObject)))
            Missing.Add($"{owner}: the template {path}");
    }
}
