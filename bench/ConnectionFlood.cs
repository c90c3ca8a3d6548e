using System;

/// <summary>An attacker with many addresses, who opens two thousand connections per second and sends nothing on them.</summary>
internal sealed class ConnectionFlood(int port) : Attacker(port, "127.1.0.1", megabits: 2)
{
    /// <summary>
    /// Opening a connection takes two packets of 60 bytes. <see cref="Attacker.Spend"/> already adds 60 bytes for the first.
    /// </summary>
    private const int SecondPacket = 60;

    private int _count;

    protected override (string Name, Action Once)[] Attacks =>
    [
        ("comes from eight addresses", () => Come(places: 1, machines: 8)),
        ("comes from a thousand addresses in forty places", () => Come(places: 40, machines: 25)),
        ("comes from two thousand addresses in two hundred places", () => Come(places: 200, machines: 10)),
    ];

    private void Come(int places, int machines)
    {
        Connect($"127.1.{_count % places}.{_count / places % machines + 1}");
        Spend(SecondPacket);
        _count++;
    }
}
