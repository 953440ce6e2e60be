namespace Engine;

/// <summary>The kind of device that the game is told it runs on, which need not be the real host's.</summary>
public enum Platform { Phone, ApplePhone, Windows, WindowsEditor, WindowsStore, Mac, MacEditor, Linux, Console }
