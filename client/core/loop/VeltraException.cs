using System;

namespace Veltra.Framework;

/// <summary>The framework was used in a way that it doesn't allow.</summary>
public class VeltraException(string? message = null) : ApplicationException(message);

/// <summary>An action was registered twice, which usually means that its owner wasn't disposed.</summary>
public sealed class RepeatedRegisterException : VeltraException;
