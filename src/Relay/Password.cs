using System.Collections.Generic;
using System.Security.Cryptography;
using System.Text;

namespace Zorva.Relay;

/// <summary>The word that friends share, if there is one. It can't be found by trying, neither as a whole nor letter by letter.</summary>
/// <param name="isMadeUp">Then whoever plays on this machine, where it is shown, needn't say it.</param>
internal sealed class Password(string word, bool isMadeUp)
{
    /// <summary>Wrong words of an address in a minute. Then it waits for the next one.</summary>
    private const int MostGuesses = 10;

    private readonly byte[] _hash = Hash(word);
    private readonly Dictionary<uint, int> _guesses = [];
    private double _minute;

    public bool IsKnownTo(Peer peer, string guess)
    {
        if (word.Length == 0 || isMadeUp && peer.IsFromHere) return true;
        if (Line.Now > _minute + 60)
        {
            _minute = Line.Now;
            _guesses.Clear();
        }
        int before = _guesses.GetValueOrDefault(peer.Address);
        if (before == MostGuesses) return false;
        if (CryptographicOperations.FixedTimeEquals(Hash(guess), _hash)) return true;
        _guesses[peer.Address] = before + 1;
        return false;
    }

    private static byte[] Hash(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));
}
