/*
 * Tells stream sessions from datagram sessions by a fixed number.
 */
namespace Veltra.Framework.Network;

public enum SessionType { TCP = 0, UDP = 1 }
