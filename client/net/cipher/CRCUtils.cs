using System.Linq;

namespace Veltra.Framework.Cipher;

/// <summary>The CRC-8 with the polynomial x^8 + x^5 + x^4 + 1, low bits first. It ends every frame.</summary>
public static class CRCUtils
{
    static readonly byte[] crc8_tab = [.. Enumerable.Range(0, 256).Select(Entry)];

    /// <summary>The checksum of every byte except the last.</summary>
    public static byte calcCrc8(byte[] data) => calcCrc8(data, 0, data.Length - 1);

    public static byte calcCrc8(byte[] data, int offset, int len, byte preval = 0)
    {
        byte crc = preval;
        for (int i = 0; i < len; i++) crc = crc8_tab[crc ^ data[offset + i]];
        return crc;
    }

    static byte Entry(int value)
    {
        for (int bit = 0; bit < 8; bit++) value = (value & 1) == 0 ? value >> 1 : (value >> 1) ^ 0x8C;
        return (byte)value;
    }
}
