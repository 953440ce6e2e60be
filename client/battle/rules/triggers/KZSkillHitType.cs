/*
 * Tells how one stroke ended, and in skillHitTag how the skill looks.
 */
namespace KZ;

public enum KZSkillHitType
{
    Miss = 1,
    Hit = 2,
    Crit = 3,
}
