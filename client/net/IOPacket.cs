/*
 * An empty type that adds no data or behaviour.
 */
namespace Veltra.Framework.Network;

public class IOPacket;
