using System;

namespace Veltra;

/// <summary>Ends a save or load, which then logs the message and returns false.</summary>
sealed class SerializerException(string message) : Exception(message);
