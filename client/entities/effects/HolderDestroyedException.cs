using System;

namespace KZ;

/// <summary>Ends an effect whose holder has been destroyed. That isn't an error: it happens at the end of every battle and level.</summary>
sealed class HolderDestroyedException : Exception;
