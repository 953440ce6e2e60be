using System;
using Engine;

namespace Reel;

// Following the shots of a camera track.
public sealed partial class DirectorCamera
{
    /// <summary>The shake of a hand-held camera, which drifts from one random offset to the next.</summary>
    sealed class Noise
    {
        public float noiseTimer;
        public Vector3 noiseTargetPosOffset, noiseTargetRotOffset;
        public Vector3 noisePosOffset, noiseRotOffset;
        public Vector3 noiseCamPosVel, noiseCamRotVel;
    }

    /// <summary>Puts the director between two views. The target shot is relative to the recorded transform, the source isn't.</summary>
    /// <param name="source">Null for the game camera.</param>
    /// <param name="target">Null for the director itself, which then stays where it is.</param>
    /// <param name="weight">0 shows the source, 1 the target.</param>
    /// <param name="damping">Above 0 it follows the same target with a lag.</param>
    public static void Update(IDirectableCamera? source, IDirectableCamera? target, EaseType interpolation, float weight, float damping = 0)
    {
        var director = current;
        if (!EngineObject.Exists(source)) source = gameCamera ? gameCamera : director;
        if (!EngineObject.Exists(target)) target = director;

        var isShot = !ReferenceEquals(target, director);
        var targetPosition = isShot ? s_rig._vLastCamPosition + target.position : target.position;
        var targetRotation = isShot ? s_rig._vLastCamRot * target.rotation : target.rotation;

        var nextPosition = Easing.Ease(interpolation, source.position, targetPosition, weight);
        var nextRotation = Easing.Ease(interpolation, source.rotation, targetRotation, weight);
        var nextFieldOfView = Easing.Ease(interpolation, source.fieldOfView, target.fieldOfView, weight);
        var nextFocalPoint = Easing.Ease(interpolation, source.focalPoint, target.focalPoint, weight);
        var nextFocalRange = Easing.Ease(interpolation, source.focalRange, target.focalRange, weight);

        var isSameTarget = ReferenceEquals(target, s_rig.lastTargetShot);
        var share = damping > 0 && isSameTarget ? Math.Min(MAX_DAMP / damping * Time.Delta, 1) : 1;
        if (share < 1)
        {
            nextPosition = Vector3.Lerp(position, nextPosition, share);
            nextRotation = Quaternion.Lerp(rotation, nextRotation, share);
            nextFieldOfView = Maths.Lerp(fieldOfView, nextFieldOfView, share);
            nextFocalPoint = Maths.Lerp(director.focalPoint, nextFocalPoint, share);
            nextFocalRange = Maths.Lerp(director.focalRange, nextFocalRange, share);
        }
        position = nextPosition;
        rotation = nextRotation;
        fieldOfView = nextFieldOfView;
        director.focalPoint = nextFocalPoint;
        director.focalRange = nextFocalRange;

        if (isSameTarget) return;
        s_rig.lastTargetShot = target;
        OnCut?.Invoke(target);
    }

    /// <summary>Shakes the render camera below the director.</summary>
    /// <param name="intensity">0 to 1.</param>
    public static void ApplyNoise(float intensity, float weight)
    {
        var render = cam;
        if (!render) return;
        var noise = s_rig.noise;
        if (noise.noiseTimer <= 0)
        {
            noise.noiseTimer = Chance.Shared.Range(0.2f, 0.3f);
            noise.noiseTargetPosOffset = Chance.Shared.InSphere() * Maths.Lerp(0.2f, 0.4f, intensity);
            noise.noiseTargetRotOffset = Chance.Shared.InSphere() * Maths.Lerp(5, 10, intensity);
        }
        noise.noiseTimer -= Time.Delta;
        var smoothing = Maths.Lerp(3, 1, intensity);
        noise.noisePosOffset = Vector3.SmoothDamp(
            noise.noisePosOffset, noise.noiseTargetPosOffset, ref noise.noiseCamPosVel, smoothing, Time.Delta);
        noise.noiseRotOffset = Vector3.SmoothDamp(
            noise.noiseRotOffset, noise.noiseTargetRotOffset, ref noise.noiseCamRotVel, smoothing, Time.Delta);
        render.Transform.LocalPosition = noise.noisePosOffset * weight;
        render.Transform.LocalEulerAngles = noise.noiseRotOffset * weight;
    }
}
