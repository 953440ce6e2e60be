using System.Collections.Generic;
using KZ;

/// <summary>Slides the layers of a scene sideways as the device is tilted, each as far as its ratio.</summary>
public sealed class SceneLayerMoveGyroscope : GyroController
{
    public List<LayerMoveRatio> layerMoveRatios = [];

    public override void AfterUpdate()
    {
        foreach (var entry in layerMoveRatios)
        {
            if (entry.moveRatio == 0 || !entry.layer) continue;
            entry.layer.Transform.LocalPosition = new(Scale(targetEulerAngles.y, landscapeMaxAngle, entry.moveRatio), 0, 0);
        }
    }
}
