/*
 * Identifies the states that GameStateMgr registers; None and Total have no state.
 */
namespace KZ;

public enum GameStateId { None, Loading, Login, Main, Level, Battle, Total }
