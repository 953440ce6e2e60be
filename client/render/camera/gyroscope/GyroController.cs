using Engine;

/// <summary>Turns the device's tilt into two smoothed, limited angles. Without a gyroscope it does nothing.</summary>
public class GyroController : ScriptComponent, IGui
{
    const float NotStill = -1;

    static readonly GuiStyle s_debugStyle = GuiSkin.Label with { FontSize = 24, Color = new(1, 1, 0) };

    public bool openDebugGUI;

    /// <summary>The limits of the sideways (y) and the forward (x) angle, in degrees. A negative one doesn't limit.</summary>
    public float landscapeMaxAngle = 75, portraitMaxAngle = 35;

    /// <summary>Whether a pose that is held still for <see cref="standstillDuratio"/> seconds becomes the level one.</summary>
    public bool openGyroResume;

    public float standstillDuratio = 2;

    /// <summary>The easing rate; also the degrees a second below which the device is treated as still.</summary>
    [Saved] float SmoothAngle = 3;

    [Saved] Quaternion baseIdentity = Quaternion.Euler(0, 0, -90);
    [Saved] Quaternion cameraBase = Quaternion.Identity;

    bool _gyroEnabled;
    Quaternion referanceRotation;

    /// <summary>The device's rotation in the previous frame.</summary>
    Quaternion curRotation;

    /// <summary>The angles of the pose that is treated as level.</summary>
    Vector3 calibrationAngles;

    /// <summary>This frame's angles, limited but not smoothed.</summary>
    Vector3 claimAngles;

    /// <summary>Since when the device has been still; 0 or less while it isn't.</summary>
    float standstillBeginTime;

    /// <summary>The smoothed angles, which derived classes apply in <see cref="AfterUpdate"/>.</summary>
    protected Vector3 targetEulerAngles { get; private set; }

    public virtual void AfterUpdate() { }

    public void SetGyroscopeMaxAngle(float landscapeAngle, float portraitAngle)
    {
        landscapeMaxAngle = landscapeAngle;
        portraitMaxAngle = portraitAngle;
    }

    public void SetGyroscopeResumeEnable(bool isOpen, float duration)
    {
        openGyroResume = isOpen;
        standstillDuratio = duration;
    }

    void IGui.OnGui()
    {
        if (!_gyroEnabled || !openDebugGUI) return;
        using var area = Gui.Area(new(20, Screen.Height * 0.25f, Screen.Width - 20, Screen.Height * 0.75f));
        Gui.Label("baseIdentity: " + baseIdentity.EulerAngles, s_debugStyle);
        Gui.Label(Input.Gyroscope.Attitude.EulerAngles.ToString(), s_debugStyle);
        Gui.Space(20);
        Gui.Label("claimAngles: " + claimAngles, s_debugStyle);
        Gui.Label("targetEulerAngles: " + targetEulerAngles, s_debugStyle);
        Gui.Button("Paint", 100, 30);
    }

    /// <summary>Scales an angle from its limit to another one, keeping its sign.</summary>
    protected static float Scale(float angle, float limit, float scaledLimit) =>
        angle == 0 ? 0 : float.Sign(angle) * Maths.Lerp(0, scaledLimit, float.Abs(angle) / limit);

    protected virtual void OnInit() { }

    protected override void StartStep()
    {
        _gyroEnabled = Input.Gyroscope.Exists;
        if (_gyroEnabled) AttachGyro();
    }

    protected override void FrameStep()
    {
        if (!_gyroEnabled) return;
        var rotation = cameraBase * ConvertRotation(referanceRotation * Input.Gyroscope.Attitude);
        var angles = GetCalibrationEulerAngle(rotation) - calibrationAngles;
        claimAngles = new(ClaimEulerAngle(angles.x, portraitMaxAngle), ClaimEulerAngle(angles.y, landscapeMaxAngle), 0);
        targetEulerAngles = Vector3.Lerp(targetEulerAngles, claimAngles, SmoothAngle * Time.Delta);
        AfterUpdate();
        if (openGyroResume) CheckResume(rotation);
        curRotation = rotation;
    }

    void AttachGyro()
    {
        Input.Gyroscope.Enabled = true;
        var back = (baseIdentity * new Vector3(0, 0, -1)) with { z = 0 };
        var calibration = back == Vector3.Zero ? Quaternion.Identity : Quaternion.FromTo(Vector3.Up, back);
        referanceRotation = Quaternion.Inverse(baseIdentity) * Quaternion.Inverse(calibration);
    }

    void CheckResume(Quaternion rotation)
    {
        var isStill = Quaternion.Angle(rotation, curRotation) < SmoothAngle * Time.Delta;
        if (!isStill) standstillBeginTime = NotStill;
        else if (standstillBeginTime <= 0) standstillBeginTime = Time.Now;
        else if (Time.Now - standstillBeginTime >= standstillDuratio)
        {
            standstillBeginTime = NotStill;
            calibrationAngles = GetCalibrationEulerAngle(rotation);
        }
    }

    /// <summary>From the sensor's right-handed space into the scene's.</summary>
    static Quaternion ConvertRotation(Quaternion r) => new(r.x, r.y, -r.z, -r.w);

    /// <summary>The negated tilt about x and y, each between -180 and 180.</summary>
    static Vector3 GetCalibrationEulerAngle(Quaternion rotation)
    {
        var angles = rotation.EulerAngles;
        return new(Negated(angles.x), Negated(angles.y), 0);

        static float Negated(float angle) => angle < 180 ? -angle : 360 - angle;
    }

    static float ClaimEulerAngle(float angle, float limit) => limit < 0 ? angle : Maths.Clamp(angle, -limit, limit);
}
