using Engine;
using Reel;

namespace KZ;

// What a trigger does to the level. The abilities that it shares with altars are those of KZLevelAbility.
public sealed partial class KZLevelTrigger
{
    /// <summary>How the floor is chosen to which the hero is sent.</summary>
    public enum TransmitType
    {
        None,
        Forward,
        Backward,
        TargetFloor,

        /// <summary>Back to where she was sent from.</summary>
        Portal,
    }

    /// <summary>Parameters: a <see cref="TransmitType"/>, its number, and the transmit flag of the target point.</summary>
    void DoTransmit(SDLevelTrigger row)
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero) return;
        if (ConvertHelper.AToIntArray(row.AbilityPara) is not [var rule, var value, var flag])
        {
            LogWrongLength(nameof(DoTransmit), row, "3 numbers: kind of target, floor, transmit flag");
            return;
        }
        int floor = (TransmitType)rule switch
        {
            TransmitType.Forward => hero.curFloor + value,
            TransmitType.Backward => hero.curFloor - value,
            TransmitType.TargetFloor => value,
            TransmitType.Portal => hero.lastFloor,
            _ => 0,
        };
        var points = KZElementPointManager.instance;
        if ((points ? points.GetElementByTransmitFlag(floor, flag) : null) is not { } target)
        {
            Logger.LogErr("[DoTransmit] cannot find target ElementPoint");
            return;
        }
        hero.MoveTo(target.vPosition.x, target.vPosition.y, hero.Transform.Position.z);
        // Unloading stops the game for a moment, which only a dark picture hides.
        if (floor != hero.curFloor && DirectorGUI.fadeColor.a >= 1) ResourcesLoad.UnloadUnusedAssets();
        hero.lastFloor = (TransmitType)rule == TransmitType.Portal ? 0 : hero.curFloor;
        hero.curFloor = floor;
    }

    /// <summary>The element never fires again. With the parameter 1 it is also hidden, and frees its point.</summary>
    void DoEventStop(SDLevelTrigger row)
    {
        if (!srcElement) return;
        srcElement.DestroyEvent();
        if (ConvertHelper.AToIntArray(row.AbilityPara) is [1]) srcElement.HideElement();
    }

    /// <summary>Parameters: the row of the new element, and 0 for a free point of the hero's floor or 1 for this element's point.</summary>
    void DoEventNew(SDLevelTrigger row)
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero) return;
        if (ConvertHelper.AToIntArray(row.AbilityPara) is not [var id, var mode])
        {
            LogWrongLength(nameof(DoEventNew), row, "2 numbers: key of SDLevelEvent, place");
            return;
        }
        if (SDLevelEvent.GetElement(id) is not { } levelEvent)
        {
            Logger.LogErr("[DoEventNew] can not find target SDLevelEvent");
            return;
        }
        if (mode == 0) KZElementGenerator.getInstance.CreateDynamicElement(levelEvent, hero.curFloor);
        else if (mode == 1 && elementPoint is { } point) KZElementGenerator.getInstance.CreateElementAtPoint(levelEvent, point);
    }

    /// <summary>Shows the journey's result, if the game has a view for it, and ends the run.</summary>
    void DoLevelOver()
    {
        var view = CreateUIScript<UIBalanceLevel>(UITypes._UI_LEVELEVENT_LEVELOVER);
        if (view) view.Set(KZLevelTriggerHelper.ProcessLevelOver);
        else KZLevelTriggerHelper.ProcessLevelOver();
    }

    /// <summary>
    /// Lifts or sinks an object of the scene. Parameters: its name, the height, and the seconds after which the step is done. False when
    /// nothing moves.
    /// </summary>
    bool DoBackDown(SDLevelTrigger row)
    {
        if (ConvertHelper.AToStrArray(row.AbilityPara) is not [var name, var height, var duration])
        {
            LogWrongLength(nameof(DoBackDown), row, "3 entries: name of the object, height, seconds");
            return false;
        }
        var agent = KZMovableAgent.instance;
        var moved = agent ? agent.GetMovableGameObject(name) : null;
        if (!moved)
        {
            Logger.LogErr("[DoBackDown] movable-gameobject is null");
            return false;
        }
        var way = new Vector3(0, ConvertHelper.AToF(height), 0);
        float seconds = ConvertHelper.AToF(duration);
        moved.SetActive(true);
        var start = moved.Transform.Position;
        // The tween belongs to the step, which has to end even when the object is destroyed.
        ITweenHelper.TickValue(Object, seconds, 0, 1, Move, () => GoOn(row), Ease.InOutCubic, "");
        return true;

        void Move(float share)
        {
            if (moved) moved.Transform.Position = start + way * share;
        }
    }

    void DoDepthOfField(SDLevelTrigger row)
    {
        if (ConvertHelper.AToFloatArray(row.AbilityPara) is not { Length: 4 }) LogWrongLength(nameof(DoDepthOfField), row, "4 numbers");
    }

    static void DoLightning(SDLevelTrigger row)
    {
        var lightning = KZLevelLightning.instance;
        if (!lightning) return;
        if (ConvertHelper.AToI(row.AbilityPara) > 0) lightning.StartLightning();
        else lightning.CloseLightning();
    }

    /// <summary>Lets the player choose the next node, whose own event follows. Nothing does past the last chapter.</summary>
    void DoChapterMap()
    {
        if (KZGameStageManager.getInstance.curStage?.curChapter is not { } chapter)
        {
            DoNext(null);
            return;
        }
        OpenView<UIChapterMap>(UITypes._UI_LEVELEVENT_CHAPTERMAP).Set(chapter, node =>
        {
            if (node is not null) chapter.StepForward(node.iNodeIndex);
            if (node?.sdNodeType is { } row) DoNext(row.NextType, row.NextID, row.PreEffect);
            else DoNext(null);
        });
    }

    void LogWrongLength(string operation, SDLevelTrigger row, string needed) =>
        KZLevelAbility.LogWrongLength(operation, RowName, row.AbilityPara, needed);
}
