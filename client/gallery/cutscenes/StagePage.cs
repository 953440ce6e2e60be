using System.Collections.Generic;
using Engine;
using Reel;

namespace KZ;

/// <summary>A page with heroes on the left of the stage and foes on the right, where a battle's ranks stand.</summary>
public class StagePage : CastPage
{
    /// <summary>The ranks of each side: the first one's distance from the middle, and how far they are apart.</summary>
    const float FirstSlot = 1, SlotWidth = 1.1f;

    static readonly string[] s_soundBanks = ["Battle", "Level"];

    /// <summary>From the front to the back.</summary>
    public int[] heroIds = [], foeIds = [];

    protected List<KZCharacterBase> Heroes { get; } = [];
    protected List<KZCharacterBase> Foes { get; } = [];

    protected override void Fill()
    {
        foreach (string bank in s_soundBanks) WwiseHelper.LoadBank(bank, async: false);
        foreach (int id in heroIds) Place(CreateHero(id), Heroes, side: -1);
        foreach (int id in foeIds) Place(CreateFoe(id), Foes, side: 1);
    }

    /// <summary>Cutscenes are seen through the director's camera, and so are the numbers that appear over the figures.</summary>
    protected static void UseDirector()
    {
        PostProcessingUtils.AddPostProcessingComponent();
        KZCameraManager.InitCamera();
        KZCameraManager.getInstance.RegCameraAgent(DirectorCamera.cam, isFollowHero: false, KZCameraType._E_CAM_BATTLE);
        KZBattleStatus.isInBattle = true;
    }

    protected override void DestroyStep()
    {
        KZBattleStatus.isInBattle = false;
        foreach (string bank in s_soundBanks) WwiseHelper.UnloadBank(bank);
        base.DestroyStep();
    }

    static void Place(KZCharacterBase? character, List<KZCharacterBase> rank, int side)
    {
        if (!character) return;
        character.Transform.Position = new(side * (FirstSlot + rank.Count * SlotWidth), 0, 0);
        var blur = character.Object.Add<ScreenBlurHelper>();
        blur.applyTransform = character.prefabTrans;
        character.blurHelper = blur;
        rank.Add(character);
    }
}
