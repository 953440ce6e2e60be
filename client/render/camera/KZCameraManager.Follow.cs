using Engine;
using Reel;

namespace KZ;

// The per-frame step. In a level the main camera follows the hero and leads the director; in a battle the director leads.
public sealed partial class KZCameraManager
{
    /// <summary>The seconds in which the camera slides back to the hero after a camera effect.</summary>
    public const float CONST_ADJUST_DURATION = 0.5f;

    Transform? _tCamTrans;

    /// <summary>Where the hero stood at the last follow step.</summary>
    Vector3 _vHeroPos;

    /// <summary>True from a camera effect's move until the gap that it left has been measured.</summary>
    bool _wasMoved;

    /// <summary>The gap to close: the hero's x less the camera's.</summary>
    float _fPreCamXDelta;

    /// <summary>The seconds spent on closing the gap. It begins beyond the duration, so nothing slides before the first move.</summary>
    float _fAdjustDelta = 1;

    /// <summary>Null before the first battle of the level.</summary>
    LevelView? _levelView;

    /// <summary>Remembers what the level shows, because the shots of a battle change all of it.</summary>
    internal void KeepLevelView()
    {
        if (!_tCamTrans || !_tDirectorCamTrans) return;
        _levelView = new(_tCamTrans.Position, _tCamTrans.Rotation, DirectorCamera.rotation, DirectorCamera.fieldOfView);
    }

    internal void RestoreLevelView()
    {
        if (_levelView is not { } view || !_tCamTrans || !_tDirectorCamTrans) return;
        _tCamTrans.Position = view.Position;
        _tCamTrans.Rotation = view.Rotation;
        DirectorCamera.position = view.Position;
        DirectorCamera.rotation = view.DirectorRotation;
        DirectorCamera.fieldOfView = view.FieldOfView;
        m_bIsPauseFollow = false;
    }

    /// <summary>Called in the late step of the game state manager.</summary>
    public void UpdateCamera()
    {
        TryEnableDebugCam();
        if (KZBattleStatus.isInBattle || KZBattleStatus.isExitingBattle) FollowDirector();
        else if (m_bIsFollowHero && !m_bIsPauseFollow && m_pCurMainCamera && KZBattleStatus.IsInLevel) FollowHero(m_pCurMainCamera);
    }

    void FollowDirector()
    {
        if (!_tDirectorCamTrans || !_tCamTrans) return;
        _tCamTrans.Position = _tDirectorCamTrans.Position;
        _tCamTrans.LocalRotation = _tDirectorCamTrans.LocalRotation;
    }

    void FollowHero(Camera main)
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero) return;
        var heroPosition = hero.Transform.Position;
        if (!_bIsInit) SetUpLevel(main, heroPosition);
        if (!_tCamTrans || !_tDirectorCamTrans) return;

        // A camera effect has moved the main camera away from the director. The director is put there below, and draws alone.
        if (_tDirectorCamTrans.Position != _tCamTrans.Position) _tCamTrans.Object.SetActive(false);

        var position = _tCamTrans.Position;
        if (heroPosition != _vHeroPos)
        {
            position += new Vector3(heroPosition.x - _vHeroPos.x, heroPosition.y - _vHeroPos.y, 0);
            _vHeroPos = heroPosition;
        }
        position.x += Recentre(heroPosition.x - position.x);
        _tCamTrans.Position = position;
        _tDirectorCamTrans.Position = position;
    }

    void SetUpLevel(Camera main, Vector3 heroPosition)
    {
        _bIsInit = true;
        _tCamTrans = main.Transform;
        _tCamTrans.Position = _tCamTrans.Position with { x = KZEntityFactory.getInstance.m_vHeroSpawnPoint.x };
        _vHeroPos = heroPosition;
        HandOverToDirector(main);
        _tDirectorCamTrans = DirectorCamera.current.Transform;
        CreateBattleEffectCamera();
    }

    /// <summary>How far the camera slides along x in this frame, to be back at the hero after a camera effect.</summary>
    float Recentre(float gap)
    {
        if (m_bIsMovingCamera)
        {
            _wasMoved = true;
            return 0;
        }
        if (_wasMoved)
        {
            _wasMoved = false;
            _fPreCamXDelta = gap;
            _fAdjustDelta = 0;
            return 0;
        }
        if (_fAdjustDelta > CONST_ADJUST_DURATION) return 0;
        _fAdjustDelta += Time.Delta;
        return Time.Delta / CONST_ADJUST_DURATION * _fPreCamXDelta;
    }

    /// <summary>The main camera's transform, and what else the director shows with it.</summary>
    readonly record struct LevelView(Vector3 Position, Quaternion Rotation, Quaternion DirectorRotation, float FieldOfView);
}
