/*
 * StartStep switches off the other root objects, finds the two points and has ShowCurrent put a
 * copy of the current effect below each. The copies are created inactive and wait for a button.
 * Play switches a copy off and leaves it to the coroutine Restart to switch it on again. Move
 * changes curShowIndex and calls ShowCurrent, which replaces both copies.
 */
using System;
using System.Collections;
using Engine;
using Engine.Scenes;

namespace KZ;

/// <summary>Shows an effect twice, side by side, to compare two runs of it. Buttons play the copies and change the effect.</summary>
public sealed class EffectShowComponent : ScriptComponent, IGui
{
    const float BTN_WIDTH = 120, BTN_HEIGHT = 30, BTN_OFFSET = 10;
    const float Column = BTN_WIDTH + BTN_OFFSET, Row = BTN_HEIGHT + BTN_OFFSET;

    /// <summary>Its children are the effects.</summary>
    public SceneObject? curShowEffectList;

    /// <summary>
    /// An index outside the list shows no effect until a button moves it back into range.
    /// </summary>
    public int curShowIndex;

    SceneObject? leftShowEffect, rightShowEffect;
    Transform? leftPoint, rightPoint;

    void IGui.OnGui()
    {
        if (Button("同时播放", 1, 1))
        {
            Play(leftShowEffect);
            Play(rightShowEffect);
        }
        // Columns count from the right, so column 3 lies to the left of column 2: the buttons
        // begin 390 and 260 units from the screen's right edge, on the same sides as their copies.
        if (Button("左侧播放", 3, 1)) Play(leftShowEffect);
        if (Button("右侧播放", 2, 1)) Play(rightShowEffect);
        if (Button("下一个", 1, 2)) Move(1);
        if (Button("上一个", 1, 3)) Move(-1);
    }

    protected override void StartStep()
    {
        // Roots named Point... stay on, because the copies are placed below the points and would
        // be hidden along with them.
        foreach (var root in SceneManager.ActiveScene.RootObjects)
            if (root != Object && !IsMainCamera(root) && !root.Name.StartsWith("Point", StringComparison.Ordinal)) root.SetActive(false);
        leftPoint = PointNamed("Point_Left");
        rightPoint = PointNamed("Point_Right");
        ShowCurrent();
    }

    static bool IsMainCamera(SceneObject o) => Camera.Main && Camera.Main.Object == o;

    /// <summary>
    /// Without the point, CopyTo returns null and that side stays empty.
    /// </summary>
    static Transform? PointNamed(string name)
    {
        var point = SceneObject.Find(name);
        return point ? point.Transform : null;
    }

    /// <summary>Columns and rows count from the screen's lower right corner.</summary>
    static bool Button(string text, int column, int row) =>
        Gui.Button(new(Screen.Width - column * Column, Screen.Height - row * Row, BTN_WIDTH, BTN_HEIGHT), text);

    void Move(int step)
    {
        int count = curShowEffectList ? curShowEffectList.Transform.ChildCount : 0;
        if (count == 0) return;
        // Adding count keeps a step back from 0 positive: with 5 effects, (0 - 1 + 5) % 5 is 4,
        // the last one. An empty list has returned above, as the remainder by 0 would throw.
        curShowIndex = (curShowIndex + step + count) % count;
        ShowCurrent();
    }

    void ShowCurrent()
    {
        SceneObject.Destroy(leftShowEffect);
        SceneObject.Destroy(rightShowEffect);
        // Cleared before the check below, so that after an early return Play finds null and not a
        // destroyed copy.
        leftShowEffect = rightShowEffect = null;
        // As an unsigned number a negative index becomes huge, so one comparison rejects both ends
        // of the range.
        if (!curShowEffectList || (uint)curShowIndex >= curShowEffectList.Transform.ChildCount) return;
        var effect = curShowEffectList.Transform.GetChild(curShowIndex).Object;
        leftShowEffect = CopyTo(leftPoint, effect);
        rightShowEffect = CopyTo(rightPoint, effect);
    }

    static SceneObject? CopyTo(Transform? point, SceneObject effect)
    {
        if (!point) return null;
        var copy = SceneObject.Copy(effect, point);
        copy.SetActive(false);
        return copy;
    }

    void Play(SceneObject? effect)
    {
        if (!effect) return;
        effect.SetActive(false);
        Run(Restart(effect));
    }

    /// <summary>The effect is off for a whole frame, so that it starts again.</summary>
    static IEnumerator Restart(SceneObject effect)
    {
        yield return Wait.FrameEnd;
        // The copy may have been destroyed during the wait, when a button moved on to another
        // effect.
        if (effect) effect.SetActive(true);
        yield return null;
    }
}
