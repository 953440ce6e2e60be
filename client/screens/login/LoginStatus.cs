namespace KZ;

/// <summary>What the login screen shows. The numbers are the indexes of its panels.</summary>
public enum LoginStatus { Loading, Logout, Login, PlayMovie }
