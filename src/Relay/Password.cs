using System.Collections.Generic;
using System.Security.Cryptography;
using System.Text;

namespace Zorva.Relay;

/// <summary>
/// Checks the password that new players need, if there is one. Limits the number of wrong guesses. The comparison always takes the same
/// time, so that attackers learn nothing from the response time.
/// </summary>
/// <param name="isGenerated">Whether the relay generated the password. If so, players on the same machine don't need it.</param>
internal sealed class Password(string word, bool isGenerated)
{
    /// <summary>
    /// Maximum number of wrong guesses per minute from one address. After that, even the right password is rejected until the next minute.
    /// </summary>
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
