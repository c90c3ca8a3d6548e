using System.Collections.Generic;
using System.Security.Cryptography;
using System.Text;

namespace Zorva.Relay;

/// <summary>The word that friends share, if they have chosen one. It can't be found by trying, neither as a whole nor letter by letter.</summary>
internal sealed class Password(string word)
{
    /// <summary>Wrong words of an address in a minute. Then it waits for the next one.</summary>
    private const int MostGuesses = 10;

    private readonly byte[] _hash = Hash(word);
    private readonly Dictionary<uint, int> _guesses = [];
    private double _minute;

    public bool IsSet => word.Length > 0;

    public bool IsKnownTo(uint address, string guess)
    {
        if (!IsSet) return true;
        if (Line.Now > _minute + 60)
        {
            _minute = Line.Now;
            _guesses.Clear();
        }
        int before = _guesses.GetValueOrDefault(address);
        if (before == MostGuesses) return false;
        if (CryptographicOperations.FixedTimeEquals(Hash(guess), _hash)) return true;
        _guesses[address] = before + 1;
        return false;
    }

    private static byte[] Hash(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));
}
