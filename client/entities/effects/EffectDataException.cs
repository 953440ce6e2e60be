using System;

namespace KZ;

/// <summary>An effect lacks something that its row or context should give. It ends with one error line; the other parts play on.</summary>
sealed class EffectDataException(string message) : Exception(message);
