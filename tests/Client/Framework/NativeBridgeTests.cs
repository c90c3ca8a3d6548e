/*
 * Checks the wrappers around native objects: encryption contexts with their keys and data holders,
 * message buffers, and the queue of Android touches. Contexts and buffers own native memory and
 * have to be disposed, and a context's key and holder lose their pointers together with it.
 */
using System;
using QVEngine;
using QVEngine.Android;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class NativeBridgeTests
{
    [Fact]
    public void Encrypted_text_can_be_read_only_with_the_same_password()
    {
        using QvContext context = QvContext.CreateContext("game", "secret")!;
        using QvContext other = QvContext.CreateContext("game", "wrong")!;
        string coded = context.Encode(0, null, "星星 5");
        Assert.NotEqual("", coded);
        Assert.Equal("星星 5", context.Decode(0, null, coded));
        // Decoding with the wrong password gives a different text instead of an exception. Text
        // that isn't Base64 gives an empty string.
        Assert.NotEqual("星星 5", other.Decode(0, null, coded));
        Assert.Equal("", context.Decode(0, null, "no Base64"));
        Assert.Null(QvContext.CreateContext("game", ""));
    }

    [Fact]
    public void Disposing_an_encryption_context_invalidates_its_handles()
    {
        QvContext context = QvContext.CreateContext("game", "secret")!;
        QvKey key = context.DefaultKey!;
        QvMemDataHolder holder = context.MemDataHolder!;
        holder.SetString("name", "Me");
        holder.SetString("name", "");
        // Setting an empty string leaves "Me" in place, and an unknown name gives an empty string,
        // not null.
        Assert.Equal(("Me", ""), (holder.GetString("name"), holder.GetString("unknown")));

        context.Dispose();
        // A second disposal must have no effect.
        context.Dispose();
        Assert.Equal((0, 0), (key.Pointer, holder.Pointer));
    }

    [Fact]
    public void A_native_buffer_returns_the_bytes_that_were_written_to_it()
    {
        using QvMsgData buffer = new() { Data = [65, 0, 66, 0, 67] };
        Assert.Equal([65, 0, 66, 0, 67], buffer.Data);
        // Two bytes form one UTF-16 character, low byte first, so 65, 0 is "A". The odd fifth byte
        // is ignored.
        Assert.Equal("AB", QvContext.ConvertToString(buffer));
        buffer.Data = [0x3d, 0xd8];
        // 0xD83D is half of a surrogate pair. It must survive unchanged, whereas Encoding.Unicode
        // would replace it.
        Assert.Equal("\ud83d", QvContext.ConvertToString(buffer));
        buffer.Data = null;
        Assert.Equal(0, buffer.Size);
        Assert.Throws<NullReferenceException>(() => new QvMsgData(0));
    }

    [Fact]
    public void Android_touches_arrive_in_order_with_y_measured_from_the_bottom_of_the_screen()
    {
        using EngineLoop loop = new(new NullBackend { ScreenSize = new(1920, 1080) }, new EngineOptions());
        QvWarpper.QvAndroidPushTouchEvent(7, 2, 30, 100, 5, 1);
        QvWarpper.QvAndroidPushTouchEvent(7, 5, 30, 100, 6, 1);
        Input.Update();
        Assert.Equal(2, Input.touchCount);
        // The height is 1080 and the touch is 100 from the top, so y is 1080 - 100 = 980.
        Assert.Equal((7, FingerPhase.Moved, 980f), (Input.GetTouch(0).fingerId, Input.GetTouch(0).phase, Input.GetTouch(0).position.Y));
        Assert.Equal(FingerPhase.Cancelled, Input.GetTouch(1).phase);
        Input.Update();
        Assert.Empty(Input.touches);
    }
}
