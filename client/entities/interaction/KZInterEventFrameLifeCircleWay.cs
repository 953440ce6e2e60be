namespace KZ;

/// <summary>The values of the column <c>ObjLifeCircle</c>, on which nothing acts.</summary>
public enum KZInterEventFrameLifeCircleWay
{
    _E_DESTROY_NONE = 0,
    _E_DESTROY_ON_FINISH = 1,
    _E_DESTROY_ON_SELF_CODE = 2,
}
