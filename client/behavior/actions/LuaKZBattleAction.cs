/*
 * Gives battle trees a set of methods to name: each is public, marked with ActionAttribute and has
 * an empty body, so only its name and parameters matter. ActionLibrary.Find can reach the class
 * because it is concrete and derives from ActionLibrary; the search compares the full name, so
 * moving the class to another namespace would make it return null. Calls meant for this library go
 * through GlobalActionCall or LuaKZBattleActionCall, and both answer Status.Error.
 */
namespace GNBehaviorTree;

/// <summary>
/// The actions that battle trees can name. Their signatures are stored in the trees, so neither names nor parameters may change.
/// They do nothing: the battle HUD plays the enemies' turns.
/// </summary>
public sealed class LuaKZBattleAction : ActionLibrary
{
    /// <summary>
    /// The attribute is ActionAttribute, although the namespace also has a node class named Action:
    /// that class isn't an attribute, so the compiler passes over it.
    /// </summary>
    [Action] public void MarkTag(string tagKey) { }
    [Action] public void TestTag(string tagKey) { }
    [Action] public void ClearTag(string tagKey) { }
    [Action] public void ClearAllTag() { }
    [Action] public void SelectSelfAsTarget() { }
    [Action] public void SelectRandomAlly() { }
    [Action] public void SelectRandomEnemy() { }
    [Action] public void SelectTargetByCheckTaunt() { }
    [Action] public void SelectPreferredTarget() { }
    [Action] public void SelectRandomTarget(bool isEnemy) { }
    [Action] public void SelectRandomTargetContainSelf(bool isEnemy) { }
    /// <summary>
    /// An ActionCallback gets its arguments as an object array without names, so only their order
    /// tells the two flags apart, and likewise the two positions.
    /// </summary>
    [Action] public void SelectRandomTargetInRange(bool isEnemy, bool isContainSelf, int minPos, int maxPos) { }
    [Action] public void SelectSkillRandomValidTarget(string skillString) { }
    [Action] public void SelectRandomCampTarget(int camp) { }
    [Action] public void SelectTargetByPos(bool isEnemy, int pos) { }
    [Action] public void SelectTargetByCharID(bool isEnemy, int charID) { }
    [Action] public void SelectTargetByHpPercent(bool isEnemy, float hpPercent, bool isLower, bool isContainSelf) { }
    [Action] public void SelectTargetByHpHighest(bool isEnemy, bool isHpPercent, bool isContainSelf) { }
    [Action] public void SelectTargetByHpLowest(bool isEnemy, bool isHpPercent, bool isContainSelf) { }
    [Action] public void SelectTargetByCheckBuff(bool isEnemy, string buffID) { }
    [Action] public void SelectTargetByCheckBuffTag(bool isEnemy, string buffTag, int matchType) { }
    /// <summary>
    /// The spelling is part of the name that trees refer to, so it has to stay as it is.
    /// </summary>
    [Action] public void CheckSelfHpPrecent(float hpPercent, bool isLower) { }
    [Action] public void CheckTargetHpPrecent(float hpPercent, bool isLower) { }
    [Action] public void CheckCurrentPos(int pos) { }
    [Action] public void CheckTargetPos(int pos) { }
    [Action] public void CheckSelfBuff(string buffID) { }
    [Action] public void CheckTargetBuff(string buffID) { }
    [Action] public void CheckSelfBuffByTag(string buffTag, int matchType) { }
    [Action] public void CheckTargetBuffTag(string buffTag, int matchType) { }
    [Action] public void CheckRandom(int prob) { }
    /// <summary>
    /// Stored parameters carry the full name of their type, System.Int32 for an int, so turning
    /// operatorType into an enum would change what is stored.
    /// </summary>
    [Action] public void CheckTargetNumberInRound(bool isEnemy, int id, int count, int operatorType) { }
    [Action] public void IsSkillValidForStandPos(string skillString) { }
    [Action] public void IsTargetSkillValidTarget(string skillString) { }
    [Action] public void ReleaseSkill(string skillString) { }
    [Action] public void CreatSkillTargetList(string skillString) { }
    [Action] public void SkillSequence() { }
    [Action] public void FindAlternativeSkill() { }
    [Action] public void ReleaseRandomValidSkill() { }
    [Action] public void ReleaseRandomSkill() { }
    [Action] public void SkipCurrentRound() { }
    [Action] public void ReleaseRandomSkillByWeight() { }
    [Action] public void ResetSkillList() { }
    [Action] public void CheckClockTowerIsNight() { }
    [Action] public void ExcludeCorpse() { }
    /// <summary>
    /// Has a name of its own rather than being an overload of ReleaseSkill. No two methods here
    /// share a name, so a stored method name leads to one parameter list.
    /// </summary>
    [Action] public void ReleaseSkillByIndex(int index) { }
    [Action] public void AddSkillWeight(string skillId, int weight) { }
    [Action] public void AddSkillWeightByIndex(int index, int weight) { }
    [Action] public void AddTurnTimer(string key, bool containOmit) { }
    [Action] public void DeleteTurnTimer(string key) { }
    [Action] public void SetTurnTimer(string key, int count) { }
    [Action] public void CheckTurnTimerCount(string key, int testCount, bool containOmit, int operatorType) { }
    [Action] public void ExcludeTargetByBuff(string buffTag, int matchType, bool excludeExist) { }
    [Action] public void ExcludeTargetByHpPercent(float hpPercent, bool excludeLower) { }
    /// <summary>
    /// Takes the same types as ExcludeTargetByBuff, a string, an int and a bool, so checking
    /// argument types can't tell the two apart.
    /// </summary>
    [Action] public void PriorityTargetByBuff(string buffTag, int matchType, bool priorityExist) { }
    [Action] public void PriorityTargetByHpPercent(float hpPercent, bool priorityLower, int filterType) { }
}
