using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>The one battle manager of a run. It runs one battle at a time.</summary>
public sealed partial class KZGameBattleMgr : SingletonPtr<KZGameBattleMgr>
{
    /// <summary>The battle's definition; null before a battle is chosen.</summary>
    public SDChapterBattle? pChapterBattleTrig { get; set; }

    /// <summary>Null between rounds.</summary>
    public KZGameBattleRound? curRound { get; private set; }

    public KZGameBattleShowExpress battleShowExpress { get; } = new();

    /// <summary>Every roll of a battle draws from it. It is made at the first entry and never replaced, so battles continue one sequence.</summary>
    public MersenneTwister sharedRandom => throw Skeleton.Todo;

    public bool IsBattleOver => throw Skeleton.Todo;

    /// <summary>Where the focus object stood at the start.</summary>
    public Vector2 enterBattleFocusPos { get; set; }

    /// <summary>The scripts' callbacks: the end, each party member's final slot, and its HP and pressure.</summary>
    public Action? finishCallback;
    public Action<int, int>? battlePosCallback;
    public Action<int, string>? changeAttrCallback;

    /// <summary>Found in the scene at the start; null without one.</summary>
    public KZStencilManager? stencilManager { get; private set; }

    /// <summary>Null outside a battle.</summary>
    public UIBattleHUD? uiBattleHUD { get; private set; }
}
