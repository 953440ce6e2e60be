namespace Engine;

/// <summary>The kind of device that the game believes to run on. What the host really is stands apart from it.</summary>
public enum Platform { Phone, ApplePhone, Windows, WindowsEditor, WindowsStore, Mac, MacEditor, Linux, Console }
