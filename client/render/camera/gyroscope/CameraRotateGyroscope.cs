/*
 * Maps the tilt held in targetEulerAngles to a pitch and a yaw, and sets them as the camera's
 * rotation. The rotation is replaced on each call, not added to, so nothing accumulates and any
 * other turn of the camera is overwritten.
 */
using Engine;

/// <summary>Turns a camera by a few degrees as the device is tilted.</summary>
public sealed class CameraRotateGyroscope : GyroController
{
    public SceneObject? camera;
    public float cameraLandscapeMinAngle = -5, cameraLandscapeMaxAngle = 5;
    public float cameraPortraitlMinAngle = -2, cameraPortraitlMaxAngle = 2;

    public void SetCameraRotateMaxAngle(float landscapeMin, float landscapeMax, float portraitMin, float portraitMax)
    {
        cameraLandscapeMinAngle = landscapeMin;
        cameraLandscapeMaxAngle = landscapeMax;
        cameraPortraitlMinAngle = portraitMin;
        cameraPortraitlMaxAngle = portraitMax;
    }

    public override void AfterUpdate()
    {
        if (!camera) return;
        var tilt = targetEulerAngles;
        // Each direction has its own limit. Minimums are stored as negative angles, so their
        // magnitude is passed: with the defaults, -2 becomes 2.
        var pitch = Scale(tilt.x, portraitMaxAngle, tilt.x > 0 ? cameraPortraitlMaxAngle : float.Abs(cameraPortraitlMinAngle));
        var yaw = Scale(tilt.y, landscapeMaxAngle, tilt.y > 0 ? cameraLandscapeMaxAngle : float.Abs(cameraLandscapeMinAngle));
        camera.Transform.Rotation = Quaternion.Euler(pitch, yaw, 0);
    }
}
