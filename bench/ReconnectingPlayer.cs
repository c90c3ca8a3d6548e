using System;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Http;
using System.Net.Sockets;
using System.Threading;
using com.quorvanel.zorva.protocol.game;
using Zorva.Tests;

/// <summary>Checks during an attack that players can still join the lobby, reconnect to the battle and upload replays.</summary>
internal sealed class ReconnectingPlayer(int port, string name) : IDisposable
{
    private const string Address = "127.0.0.4";

    /// <summary>Delay of the first message in milliseconds, as if it had been lost and retransmitted.</summary>
    private const int SlowMS = 200;

    private readonly RelayClient _room = RelayClient.Join(port, name, Address, NetAttack.Password);
    private RelayClient? _fight;
    private readonly HttpClient _http = new() { Timeout = TimeSpan.FromSeconds(10) };

    /// <summary>Paths to which replays can be uploaded. Each can be used once.</summary>
    public ConcurrentQueue<string> Uploads { get; } = new();

    /// <summary>An operation that must keep working during the attack, with its number of successes and maximum duration.</summary>
    public sealed record Errand(string Name, Action Do)
    {
        public int Tries, Done;
        public double Longest;
        public string Fault = "";
    }

    public Errand[] Errands => field ??= [new("join", () => Join(0)), new("join over a slow line", () => Join(SlowMS)), new("come back", ComeBack), new("upload", Upload)];

    /// <summary>Joins the battle.</summary>
    public void Begin()
    {
        _fight = RelayClient.Fight(port, name, Address);
        _fight.Send(new LockstepInitedFightRequest());
    }

    public void Run()
    {
        while (!Attacker.IsOver)
        {
            foreach (Errand errand in Errands)
            {
                if (errand.Do == Upload && Uploads.IsEmpty) continue;
                long start = Stopwatch.GetTimestamp();
                errand.Tries++;
                try
                {
                    errand.Do();
                    errand.Done++;
                }
                catch (Exception e) when (e is SocketException or InvalidOperationException or HttpRequestException or OperationCanceledException)
                {
                    errand.Fault = $"; {e.Message}";
                }
                errand.Longest = Math.Max(errand.Longest, Stopwatch.GetElapsedTime(start).TotalSeconds);
                Thread.Sleep(1000);
            }
        }
    }

    public void Dispose()
    {
        _fight?.Dispose();
        _room.Dispose();
        _http.Dispose();
    }

    /// <summary>Another player joins the lobby and leaves again.</summary>
    /// <param name="delayMS">Time between connecting and sending the first message.</param>
    private void Join(int delayMS)
    {
        using var guest = new RelayClient(port, Address);
        Thread.Sleep(delayMS);
        if (guest.Enter("Dot", password: NetAttack.Password) is { players.Count: 0 } answer) throw new InvalidOperationException($"{answer.refusal}");
        guest.Leave("Dot");
    }

    private void ComeBack()
    {
        _fight?.Dispose();
        _fight = RelayClient.Fight(port, name, Address);
        for (int next = 0; ;)
        {
            _fight.Send(new LockstepGetLockStepNotify { nextStep = next });
            LockstepSendLockStepPush batch = _fight.Receive<LockstepSendLockStepPush>();
            next += batch.datas.Count;
            if (batch.finish) return;
        }
    }

    private void Upload()
    {
        Uploads.TryDequeue(out string? place);
        using HttpResponseMessage answer = _http.PutAsync(new Uri($"http://127.0.0.1:{port}/{place}"), new ByteArrayContent(new byte[500_000])).GetAwaiter().GetResult();
        answer.EnsureSuccessStatusCode();
    }
}
