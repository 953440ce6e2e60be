/*
 * Tilts a simulated device with the mouse and checks how far a layer slides and a camera turns.
 * The constructor connects one component to the layer and one to the camera and sets how far they
 * may go. A test then calls Tilt and steps the game until the movement has settled.
 */
using System;
using Engine;
using Xunit;

namespace Tests;

/// <summary>The mouse replaces the sensor: at an edge of the screen the device is tilted by 45 degrees.</summary>
public sealed class GyroscopeTests : IDisposable
{
    readonly TestGame _game = new();
    readonly Transform _layer = new SceneObject().Transform, _camera = new SceneObject().Transform;
    readonly SceneLayerMoveGyroscope _slide = new SceneObject().Add<SceneLayerMoveGyroscope>();
    readonly CameraRotateGyroscope _turn = new SceneObject().Add<CameraRotateGyroscope>();

    public GyroscopeTests()
    {
        Input.Gyroscope.FollowsMouse = true;
        _slide.layerMoveRatios = [new() { layer = _layer.Object, moveRatio = 10 }];
        _turn.camera = _camera.Object;
        _turn.SetCameraRotateMaxAngle(-10, 5, -2, 4);
    }

    /// <summary>
    /// The tilt of 45 degrees is divided by the limit and the share is held at 1: a limit of 75
    /// gives 0.6, so the layer moves by 6 of 10 and the camera turns by 0.6 * 5 = 3. A limit of 30
    /// gives the full 10 and 5, and a limit of 0 gives no movement. Up and down the limit is 35, so
    /// pitch reaches its full -2 or 4.
    /// </summary>
    [Theory]
    [InlineData(1, 0.5f, 75, -6, 0, -6)]
    [InlineData(0, 0.5f, 75, 6, 0, 3)]
    [InlineData(0, 0.5f, 30, 10, 0, 5)]
    [InlineData(0, 0.5f, 0, 0, 0, 0)]
    [InlineData(0.5f, 1, 75, 0, -2, 0)]
    [InlineData(0.5f, 0, 75, 0, 4, 0)]
    public void A_tilt_settles_at_its_share_of_the_limit(float mouseX, float mouseY, float limit, float shift, float pitch, float yaw)
    {
        _slide.SetGyroscopeMaxAngle(limit, 35);
        _turn.SetGyroscopeMaxAngle(limit, 35);
        Tilt(mouseX, mouseY);
        _game.Step(120);
        Assert.Equal(shift, _layer.LocalPosition.x, 0.02f);
        Assert.Equal(0, Quaternion.Angle(Quaternion.Euler(pitch, yaw, 0), _camera.Rotation), 0.1f);
    }

    [Fact]
    public void A_pose_that_is_held_still_becomes_level()
    {
        _slide.SetGyroscopeResumeEnable(true, 2);
        Tilt(1, 0.5f);
        _game.Step(40);
        Tilt(0, 0.5f);
        _game.Step(55);
        Assert.Equal(6, _layer.LocalPosition.x, 0.1f);
        // No new tilt is pushed: the mouse stays at the left edge, and yet the layer goes back to
        // its place.
        _game.Step(120);
        Assert.Equal(0, _layer.LocalPosition.x, 0.05f);
    }

    static void Tilt(float x, float y) =>
        Input.Push(new(InputKind.Move) { Pointer = InputRecord.Mouse, Position = new(x * Screen.Width, y * Screen.Height) });

    public void Dispose() => _game.Dispose();
}
