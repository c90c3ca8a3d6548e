/*
 * Repeats the errands one after another until Hostile.IsOver, and notes tries, successes, the
 * longest duration and the last error of each. The connection in _room is opened on construction
 * and kept until Dispose, while ComeBack replaces the one in _fight in each round. An errand
 * reports failure by throwing one of the exceptions that Run catches, so that the loop goes on
 * with the next errand.
 */
using System;
using System.Diagnostics;
using System.Net.Http;
using System.Net.Sockets;
using System.Threading;
using com.quorvanel.zorva.protocol.game;
using Zorva.Tests;

/// <summary>Loses his line every few seconds and comes back, sees friends join the room, and uploads his replay.</summary>
internal sealed class ReturningFriend(int port, string name) : IDisposable
{
    private const string Address = "127.0.0.4";

    private readonly RelayFriend _room = RelayFriend.Join(port, name, Address);
    private RelayFriend? _fight;
    /// <summary>
    /// A timeout throws a TaskCanceledException, which Run catches as an OperationCanceledException
    /// and counts as a failure.
    /// </summary>
    private readonly HttpClient _http = new() { Timeout = TimeSpan.FromSeconds(10) };

    /// <summary>What he does, how often that worked, and how long it took.</summary>
    public sealed record Errand(string Name, Action Do)
    {
        public int Tries, Done;
        public double Longest;
        public string Fault = "";
    }

    /// <summary>
    /// Created once and kept, because Run adds up the results in these objects.
    /// </summary>
    public Errand[] Errands => field ??= [new("join", Join), new("come back", ComeBack), new("upload", Upload)];

    /// <summary>Takes the place in the battle.</summary>
    public void Begin()
    {
        _fight = RelayFriend.Fight(port, name, Address);
        _fight.Say(3, 4, new LockstepInitedFightRequest());
    }

    public void Run()
    {
        while (!Hostile.IsOver)
        {
            foreach (Errand errand in Errands)
            {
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
                // Includes failed tries, so an upload that times out shows as about 10 seconds.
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

    /// <summary>Another comes into the room, where he waits for the next battle, and goes again.</summary>
    private void Join()
    {
        using var guest = new RelayFriend(port, Address);
        var who = new TeamPlayerInfo { playerId = "Dot", playerName = "Dot", roleId = 1 };
        guest.Say(1, 1, who);
        if (guest.Hear<RoomInitData>(1, 1).players.Count == 0) throw new InvalidOperationException("All places are taken.");
        who.status = 1;
        guest.Say(1, 1, who);
        guest.Hear<RoomInitData>(1, 1);
    }

    private void ComeBack()
    {
        _fight?.Dispose();
        _fight = RelayFriend.Fight(port, name, Address);
        // Asks for the steps after those already received: batches of 100 and 40 lead to requests
        // from 0, 100 and 140. Only a batch marked as finished, or an exception, ends the loop.
        for (int next = 0; ;)
        {
            _fight.Say(3, 2, new LockstepGetLockStepNotify { nextStep = next });
            LockstepSendLockStepPush batch = _fight.Hear<LockstepSendLockStepPush>(3, 151);
            next += batch.datas.Count;
            if (batch.finish) return;
        }
    }

    /// <summary>
    /// Blocks until the answer arrives. GetResult throws the original exception, whereas Wait would
    /// wrap it in an AggregateException that Run doesn't catch.
    /// </summary>
    private void Upload()
    {
        using HttpResponseMessage answer = _http.PutAsync(new Uri($"http://127.0.0.1:{port}/replay"), new ByteArrayContent(new byte[500_000])).GetAwaiter().GetResult();
        answer.EnsureSuccessStatusCode();
    }
}
