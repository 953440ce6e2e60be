using System.Collections.Generic;
using Engine;
using Reel;
using static KZ.KZGameBattleStandPos;

namespace KZ;

// The stand slots are markers in the battle's template. Their positions are read again each time, so they follow the template.
public sealed partial class KZGameBattleMgr
{
    internal const int SlotsOfSide = 4;

    /// <summary>
    /// The rows of <see cref="SDBattleShowPos"/> have the keys 1 to <see cref="LastShowPos"/>. From <see cref="FirstMirroredShowPos"/> on,
    /// each also makes a mirrored place, whose key is <see cref="MirroredShowPosOffset"/> higher.
    /// </summary>
    const int LastShowPos = 24, FirstMirroredShowPos = 11, MirroredShowPosOffset = 100;

    const int LeftRotationOffset = 100;

    readonly Dictionary<int, SceneObject> _mBattlePosAgents = [];
    readonly Dictionary<int, SceneObject> _mShowingPos = [];
    readonly Dictionary<int, float> _mTweakRotation = [];
    readonly Stack<BattleRoundMoveAgent> _lCachedAgents = [];
    SceneObject? _pEnterBattlePos;

    /// <summary>The template's root marker. A battle moves it to the place that it is fought at.</summary>
    public KZLevelBattleAgent? BattleArenaRoot { get; set; }

    /// <summary>The places at which characters appear in a skill, by the key of their row, or that plus 100 for a mirrored place.</summary>
    public IReadOnlyDictionary<int, SceneObject> ShowingPosMap => _mShowingPos;

    /// <summary>Registers a marker and hides it. If a slot has several markers, the first one is used.</summary>
    public void AddBattlePosition(KZLevelBattleAgent marker)
    {
        if (marker.IsRoot)
        {
            BattleArenaRoot = marker;
            return;
        }
        marker.Object.SetActive(false);
        _mBattlePosAgents.TryAdd(SlotKey(marker.Position, marker.IsLeft), marker.Object);
    }

    public void ClearBattlePositionAgents()
    {
        _mBattlePosAgents.Clear();
        BattleArenaRoot = null;
    }

    /// <summary>Null for anything but the four slots of a side, and before the template is loaded.</summary>
    public SceneObject? GetBattleStandPosAgent(int slot, bool isLeft) =>
        slot is >= 0 and < SlotsOfSide ? _mBattlePosAgents.GetValueOrDefault(SlotKey(slot, isLeft)) : null;

    /// <inheritdoc cref="GetBattleStandPosAgent(int, bool)"/>
    public SceneObject? GetBattleStandPosAgent(KZGameBattleStandPos slot, bool isLeft) => GetBattleStandPosAgent((int)slot, isLeft);

    /// <summary>Where a character of that size stands: with two slots, between the markers of this one and the next.</summary>
    public SceneObject? GetBattleStandPosAgent(KZGameBattleStandPos slot, bool isLeft, int bulk)
    {
        var first = GetBattleStandPosAgent(slot, isLeft);
        if (bulk < 2 || !first) return first;
        var second = GetBattleStandPosAgent(slot + 1, isLeft);
        if (!second) return first;

        int key = (int)slot + (int)(isLeft ? _E_CONST_TOTAL_BULK_2_LEFT_OFFSET : _E_CONST_TOTAL_BULK_2_RIGHT_OFFSET);
        if (_mBattlePosAgents.TryGetValue(key, out var centre)) return centre;
        centre = new($"{slot}{(int)slot + 1}");
        centre.Transform.SetParent(first.Transform.Parent, keepWorld: false);
        centre.Transform.LocalPosition = (first.Transform.LocalPosition + second.Transform.LocalPosition) / 2;
        _mBattlePosAgents[key] = centre;
        return centre;
    }

    /// <summary>The scene's origin, and an error in the log, for a slot that has no marker.</summary>
    public Vector3 GetBattleStandPosition(int slot, bool isLeft) => PositionOf(GetBattleStandPosAgent(slot, isLeft), slot, isLeft);

    /// <inheritdoc cref="GetBattleStandPosition(int, bool)"/>
    public Vector3 GetBattleStandPosition(KZGameBattleStandPos slot, bool isLeft) => GetBattleStandPosition((int)slot, isLeft);

    /// <summary>The place of a character of that size.</summary>
    /// <inheritdoc cref="GetBattleStandPosition(int, bool)"/>
    public Vector3 GetBattleStandPosition(KZGameBattleStandPos slot, bool isLeft, int bulk) =>
        PositionOf(GetBattleStandPosAgent(slot, isLeft, bulk), (int)slot, isLeft);

    /// <summary>The object that marks the place of the battle for its opening and closing cutscenes.</summary>
    public SceneObject GetEnterBattleStandObejct()
    {
        if (!_pEnterBattlePos) _pEnterBattlePos = new("EnterBattlePos");
        return _pEnterBattlePos;
    }

    /// <summary>Creates the places at which characters appear in skills, once a battle, relative to the camera.</summary>
    public void InitShowingPos()
    {
        if (_mShowingPos.Count > 0) return;
        var render = DirectorCamera.renderCamera;
        if (!render)
        {
            Logger.LogErr("The places of the skill performances need the director's camera, which isn't set up");
            return;
        }
        var parent = KZEntityMgr.getInstance.CreateObject();
        parent.Name = "SHOW_POSES";
        for (int id = 1; id <= LastShowPos; id++)
        {
            if (SDBattleShowPos.GetElement(id).OrLog(id) is not { } row) continue;
            Vector3 place = new(row.PositionX, row.PositionY, row.PositionZ);
            _mShowingPos[id] = Make(row.Desc, place);
            if (id >= FirstMirroredShowPos) _mShowingPos[id + MirroredShowPosOffset] = Make(row.Desc + "_m", place with { x = -place.x });
        }

        SceneObject Make(string name, Vector3 seenFromCamera)
        {
            SceneObject made = new(name);
            made.Transform.SetParent(parent.Transform);
            made.Transform.Position = render.Transform.ToWorldPoint(seenFromCamera);
            return made;
        }
    }

    /// <summary>The degrees by which a figure on that slot is turned about y.</summary>
    /// <exception cref="KeyNotFoundException"><see cref="SDBattleRotate"/> has no row for the slot.</exception>
    public float GetRotationTweak(KZGameBattleStandPos slot, bool isLeft)
    {
        if (_mTweakRotation.Count == 0 && SDBattleRotate.GetIntEleMap() is { } rows)
        {
            foreach (SDBattleRotate row in rows.Values)
                _mTweakRotation[row.Pos + (row.Tag == 1 ? LeftRotationOffset : 0)] = row.Rotation;
        }
        return _mTweakRotation[(int)slot + 1 + (isLeft ? LeftRotationOffset : 0)];
    }

    public BattleRoundMoveAgent GetCachedMoveAgent(
        KZCharacterBase character, Vector3 destination, float duration, float speed, int moveType)
    {
        if (!_lCachedAgents.TryPop(out var agent)) agent = new();
        agent.moveChar = character;
        agent.destPos = destination;
        agent.moveDuration = duration;
        agent.moveSpeed = speed;
        agent.moveType = moveType;
        return agent;
    }

    public void OnDetachMoveAgent(BattleRoundMoveAgent agent)
    {
        agent.Clean();
        _lCachedAgents.Push(agent);
    }

    static int SlotKey(int slot, bool isLeft) => isLeft ? slot : slot + (int)_E_CONST_RIGHT_POS_OFFSET;

    static Vector3 PositionOf(SceneObject? marker, int slot, bool isLeft)
    {
        if (marker) return marker.Transform.Position;
        Logger.LogErr($"The battle's template has no marker for slot {slot} on the {(isLeft ? "left" : "right")}");
        return Vector3.Zero;
    }
}
