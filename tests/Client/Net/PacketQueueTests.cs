/*
 * Checks the two queues of the network client: PacketQueue, which filters packets on removal,
 * matches responses to requests and finds late ones, and BufferQueue, which stores raw datagrams.
 * xUnit creates a new instance, and so an empty queue, for each test. AddPackets fills the queue,
 * and the tests then recognize a packet by its sequence ID, which is its position counted from 1.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class PacketQueueTests
{
    private readonly PacketQueue _queue = new();

    /// <summary>Adds packets with these sub-IDs. Their sequence IDs start at 1.</summary>
    private void AddPackets(params byte[] subIDs)
    {
        uint seqID = 0;
        foreach (byte subID in subIDs) _queue.InsertBack(new Packet { SeqID = ++seqID, MainID = 3, SubID = subID });
    }

    private List<uint> TakeAvailable()
    {
        // A null from RemoveFront ends the loop, but the queue may still contain packets that the
        // filter holds back.
        var left = new List<uint>();
        while (_queue.RemoveFront() is { } packet) left.Add(packet.SeqID);
        return left;
    }

    [Fact]
    public void Held_back_packets_leave_the_queue_in_order_once_they_are_released()
    {
        AddPackets(150, 151, 150, 152);
        _queue.AddPacketPass(3, 152);
        _queue.AddPacketHold(3, 150);
        // The hold has replaced the earlier pass. With the pass for 152 still in force, packet 2
        // (sub-ID 151) could not leave.
        Assert.Equal([2, 4], TakeAvailable());
        _queue.ClearPacketHold();
        Assert.False(_queue.HasPacketRemoveFlag());
        Assert.Equal([1, 3], TakeAvailable());
    }

    [Fact]
    public void Only_matching_packets_leave_a_queue_with_a_pass_filter()
    {
        AddPackets(150, 151, 152, 151);
        _queue.AddPacketHold(3, 151);
        _queue.AddPacketPass(3, 151);
        // Here the pass came last and overrides the hold on the same sub-ID.
        Assert.Equal([2, 4], TakeAvailable());
        _queue.AddPacketPass(3, 152);
        Assert.Equal([3], TakeAvailable());
    }

    [Fact]
    public void A_response_gets_the_callback_of_its_request()
    {
        Packet_CallBack callBack = _ => { };
        AddPackets(1, 2);
        // The index starts at 0, so this is the packet with sequence ID 2.
        _queue.GetItem(1).PCK_CallBack = callBack;
        var answer = new Packet { SeqID = 2 };
        Assert.Equal(2u, _queue.RemoveReceived(answer)!.SeqID);
        Assert.Same(callBack, answer.PCK_CallBack);
        Assert.Null(_queue.RemoveReceived(answer));
        Assert.Same(callBack, answer.PCK_CallBack);
        Assert.Equal(1, _queue.GetCount());
    }

    [Fact]
    public void A_request_that_has_timed_out_is_reported_and_stays_in_the_queue()
    {
        AddPackets(1, 2);
        Assert.Null(_queue.HasTimeOut(3));
        // Backdating the packet by 4 seconds exceeds the limit of 3 without a wait.
        _queue.GetItem(1).TimeInsert -= TimeSpan.FromSeconds(4);
        Assert.Equal(2u, _queue.HasTimeOut(3)!.SeqID);
        Assert.Equal(2, _queue.GetCount());

        var next = new PacketQueue();
        next.InsertBacks(_queue);
        // InsertBacks restarts the waiting time, otherwise packet 2 would still be 4 seconds old.
        Assert.Null(next.HasTimeOut(3));
        Assert.Equal(2, next.GetCount());
    }

    [Fact]
    public void A_buffer_queue_keeps_its_own_copy_of_each_datagram()
    {
        var queue = new BufferQueue();
        byte[] datagram = Enumerable.Range(0, 40).Select(i => (byte)i).ToArray();
        for (int i = 0; i < 3; i++) queue.InsertBack(datagram, 40 - i);
        datagram[0] = 99;

        BufferItem front = queue.PopFront()!;
        // The buffer has 64 bytes for 40 bytes of data, so readers must go by len.
        Assert.Equal((0, 64, 40), (front.buf![0], front.buf.Length, front.len));
        queue.RemoveFront();
        Assert.Null(front.buf);
        Assert.Equal(39, queue.PopFront()!.len);

        queue.Clear();
        Assert.Null(queue.PopFront());
        queue.RemoveFront();
    }
}
