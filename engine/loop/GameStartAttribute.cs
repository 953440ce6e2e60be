using System;

namespace Engine;

/// <summary>
/// Makes a static method without parameters run at each <see cref="Game.Start"/>, before the first scene. A static constructor runs only
/// once in a process, which may play many games.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GameStartAttribute : Attribute;
