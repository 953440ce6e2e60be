using Engine;

namespace Reel;

static class CameraLens
{
    extension(Camera camera)
    {
        /// <summary>How much it sees: the size of an orthographic camera, else the field of view.</summary>
        public float Lens
        {
            get => camera.Orthographic ? camera.OrthographicSize : camera.FieldOfView;
            set
            {
                if (camera.Orthographic) camera.OrthographicSize = value;
                else camera.FieldOfView = value;
            }
        }
    }
}
