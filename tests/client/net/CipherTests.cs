/*
 * Compares checksums, key exchange and ciphers with the hex data and results in Vectors.All, and
 * then tries the limits of their arguments. The cipher rows share one holder whose state moves on,
 * so they must run in their given order.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Assets.Veltra.Core.Utils;
using Veltra.Framework.Cipher;
using Xunit;

namespace Tests;

public class CipherTests
{
    [Fact]
    public void Sums_are_as_agreed()
    {
        foreach (var row in Vectors.All.crc) Assert.Equal(row.crc, CRCUtils.calcCrc8(Convert.FromHexString(row.data)));
        foreach (var row in Vectors.All.crcOfPart)
            Assert.Equal(row.crc, CRCUtils.calcCrc8(Convert.FromHexString(row.data), row.offset, row.length, row.start));
    }

    [Fact]
    public void Keys_are_as_agreed()
    {
        foreach (var row in Vectors.All.keys)
        {
            Assert.Equal(row.clientPublic, DHExchange._powmodp(DHExchange.G, row.clientPrivate, DHExchange.P));
            // Either side reaches the same secret from its own private value and the other's
            // public one.
            Assert.Equal(row.secret, DHExchange.generate_key_secret(row.clientPrivate, row.serverPublic));
            Assert.Equal(row.secret, DHExchange.generate_key_secret(row.serverPrivate, row.clientPublic));
            // The cipher key is the SHA-256 of the user id with the secret appended as text.
            Assert.Equal(row.key, Convert.ToHexStringLower(LuaCommonUtils.Sha_256(row.userId + row.secret)));
        }
    }

    [Fact]
    public void Ciphers_move_on_as_agreed_and_each_direction_by_itself()
    {
        var holder = new CipherHolder(Convert.FromHexString(Vectors.All.keys[0].key));
        foreach (var row in Vectors.All.ciphers)
        {
            byte[] input = Convert.FromHexString(row.input);
            string output = Convert.ToHexStringLower(holder.encrypt(input, row.type));
            Assert.StartsWith(row.first, output);
            Assert.EndsWith(row.last, output);
            // Decrypting keeps its own position: it yields the input although encrypting has
            // already moved past these bytes.
            Assert.Equal(input, holder.decrypt(Convert.FromHexString(output), row.type));
        }
        Assert.Throws<UnknownCipherException>(() => holder.encrypt([], 5));
    }

    [Fact]
    public void The_block_counter_carries_as_soon_as_it_is_negative()
    {
        var row = Vectors.All.carry;
        var cipher = new ChaCha20Cipher(Convert.FromHexString(row.key), Convert.FromHexString(row.nonce), row.counter);
        // Enciphering zeros shows the key stream itself. The 256 bytes make four blocks of 64, of
        // which the first 8 bytes each are compared.
        var blocks = cipher.encrypt(new byte[256]).Chunk(64).Select(block => Convert.ToHexStringLower(block[..8]));
        Assert.Equal(row.blocks, blocks);
        Assert.Throws<WrongKeySizeException>(() => new ChaCha20Cipher(new byte[31]));
        Assert.Throws<WrongNonceSizeException>(() => new ChaCha20Cipher(new byte[32], new byte[9], 0));
    }

    [Fact]
    public void Private_values_fill_their_range()
    {
        var seen = new HashSet<long>();
        // The upper bound is exclusive, which leaves three possible values, and 200 draws are
        // practically certain to hit each of them.
        for (int i = 0; i < 200; i++) seen.Add(DHExchange.nextLong(long.MaxValue - 3, long.MaxValue));
        Assert.Equal([long.MaxValue - 3, long.MaxValue - 2, long.MaxValue - 1], seen.Order());
        Assert.InRange(DHExchange.generate_key_pair().Pri_k, 922337203685477, long.MaxValue - 1);
    }

    [Fact]
    public void A_modulus_whose_squares_overflow_is_refused()
    {
        // The largest remainder for this modulus is 3,037,000,500. Its square,
        // 9,223,372,037,000,250,000, is just above long.MaxValue, 9,223,372,036,854,775,807.
        Assert.Throws<ArgumentOutOfRangeException>(() => DHExchange.Configure(2, 3_037_000_501));
        Assert.Equal("num need great than 0", Assert.ThrowsAny<Exception>(() => DHExchange._powmodp(-2, 1, 7)).Message);
    }
}
