using System;

namespace KZ;

/// <summary>Ends an effect whose holder has been destroyed. That is no error: it happens at the end of every battle and level.</summary>
sealed class HolderDestroyedException : Exception;
