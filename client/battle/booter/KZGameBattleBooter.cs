using System;
using System.Collections.Generic;
using Engine;
using Scripting;

namespace KZ;

/// <summary>Through this the scripts start and feed a battle.</summary>
public static class KZGameBattleBooter
{
    public static Dictionary<string, Action<string>> battleLuaStrCallbacks { get; set; } = [];
    public static Dictionary<string, Action<SceneObject>> battleLuaObjCallbacks { get; set; } = [];
    public static Dictionary<string, Func<string, string>> battleLuaStringFuncs { get; set; } = [];

    public static SceneObject? s_pBattleCenterObject { get; set; }
    public static SceneObject? s_pFocusObject { get; set; }

    /// <summary>1 once a battle has been started.</summary>
    public static int s_nBattleTag { get; set; }

    public static void SetStringCallback(string key, Action<string> callback) => throw Skeleton.Todo;

    public static void SetGameObjectCallback(string key, Action<SceneObject> callback) => throw Skeleton.Todo;

    public static void SetStringFunction(string key, Func<string, string> function) => throw Skeleton.Todo;

    public static void SetBattleRefObject(SceneObject? center, SceneObject? focus) => throw Skeleton.Todo;

    public static void InitCamera() => throw Skeleton.Todo;

    public static void AttachHero(
        SceneObject? go, int sdCharId, int dataInstID, string? uniqueID, int battlePos, float[]? attrs, bool isMain) =>
        throw Skeleton.Todo;

    public static void AttachMonster(SceneObject[]? objects) => throw Skeleton.Todo;

    public static void StartBattle(
        string? chapterBattleId, SceneObject? focusObject,
        Action? finishCallback, Action<int, int>? battlePosCallback, Action<int, string>? changeAttrCallback) =>
        throw Skeleton.Todo;

    public static void OnClickGetBattleDrop() => throw Skeleton.Todo;

    public static void OnClickBagItem(LuaTable? item) => throw Skeleton.Todo;

    public static void OnBeginDragBagItem(LuaTable? item) { }

    public static void OnEndDragBagItem() { }
}
