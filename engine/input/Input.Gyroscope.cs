namespace Engine;

public static partial class Input
{
    /// <summary>How the device is tilted. A desktop has no such sensor, but the mouse can replace it.</summary>
    public static class Gyroscope
    {
        /// <summary>The tilt, in degrees, while the mouse is at the edge of the screen.</summary>
        const float MostTilt = 45;

        static readonly Quaternion s_level = Quaternion.Euler(0, 0, -90);

        public static bool Exists => FollowsMouse;

        /// <summary>While false, <see cref="Attitude"/> is level.</summary>
        public static bool Enabled { get; set; }

        public static bool FollowsMouse { get; set; }

        /// <summary>
        /// The rotation as a phone's sensor reports it: right-handed, and turned by 90 degrees because the phone is held on its side.
        /// </summary>
        public static Quaternion Attitude
        {
            get
            {
                if (!Exists || !Enabled) return s_level;
                var tilt = Quaternion.Euler(
                    MostTilt * (2 * Position.y / Screen.Height - 1), MostTilt * (2 * Position.x / Screen.Width - 1), 0);
                return s_level * new Quaternion(tilt.x, tilt.y, -tilt.z, -tilt.w);
            }
        }

        internal static void Reset() => Enabled = FollowsMouse = false;
    }
}
