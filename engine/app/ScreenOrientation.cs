namespace Engine;

/// <summary>How the device is held; for the landscape ones, where its top points.</summary>
public enum ScreenOrientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight }
