using System.Collections.Generic;
using System.Security.Cryptography;
using System.Text;

namespace Zorva.Relay;

/// <summary>
/// The password for joining, if any. Guesses are rate-limited, and compared in constant time, so that response times give nothing
/// away.
/// </summary>
/// <param name="isGenerated">Players on the relay's own machine don't need a generated password.</param>
internal sealed class Password(string word, bool isGenerated)
{
    /// <summary>Wrong guesses allowed per address within a minute. After that, every password is rejected until the next minute.</summary>
    private const int MaxGuesses = 10;

    private readonly byte[] _hash = Hash(word);
    private readonly Dictionary<uint, int> _guesses = [];
    private double _minute;

    public bool Accepts(Peer peer, string guess)
    {
        if (word.Length == 0 || isGenerated && peer.IsLocal) return true;
        if (Link.Now > _minute + 60)
        {
            _minute = Link.Now;
            _guesses.Clear();
        }
        int before = _guesses.GetValueOrDefault(peer.Address);
        if (before == MaxGuesses) return false;
        if (CryptographicOperations.FixedTimeEquals(Hash(guess), _hash)) return true;
        _guesses[peer.Address] = before + 1;
        return false;
    }

    private static byte[] Hash(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));
}
