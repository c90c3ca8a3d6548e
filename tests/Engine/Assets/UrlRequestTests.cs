/*
 * Exercises UrlRequest against local files, a hand-written TCP server, a ContentServer and
 * addresses that can't work. Each test starts a request, passes it to Finished to wait for the
 * end, and then looks at Error, Bytes or Text. Success shows as an empty Error, failure as a null
 * Bytes with a message.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class UrlRequestTests
{
    [Theory]
    [InlineData("file:////data/files/Android", "/data/files/Android")]
    [InlineData("file:///data/a b.txt", "/data/a b.txt")]
    [InlineData("file:///C:/Zorva/Data", "C:/Zorva/Data")]
    [InlineData("/data/files", "/data/files")]
    public void A_file_URL_converts_to_the_path_of_the_file(string url, string path) => Assert.Equal(path, FileUrl.ToPath(url));

    [Fact]
    public void Requests_for_missing_files_fail_but_those_for_empty_files_succeed()
    {
        // GetTempFileName also creates the file, with a length of 0.
        string file = Path.GetTempFileName();
        UrlRequest empty = Finished(UrlRequest.Get("file:///" + file));
        Assert.Equal(("", 0), (empty.Error, empty.Bytes!.Length));
        File.Delete(file);
        UrlRequest missing = Finished(UrlRequest.Get("file:///" + file));
        Assert.Null(missing.Bytes);
        Assert.NotEqual("", missing.Error);
    }

    [Fact]
    public async Task The_response_to_a_submitted_form_can_be_read_despite_an_error_status()
    {
        using TcpListener server = new(IPAddress.Loopback, 0);
        server.Start();
        // The server must be accepting before Finished blocks this thread. The port was given as
        // 0, so the system picks a free one.
        Task<string> received = Answer(server, "HTTP/1.1 500 Broken\r\nContent-Length: 3\r\nConnection: close\r\n\r\nsad");
        UrlRequest request = Finished(UrlRequest.PostForm($"http://{server.LocalEndpoint}/x", new Dictionary<string, string> { ["a"] = "1 &2" }));
        // A form post keeps the body of a 500 response and reports no error, unlike the Get below,
        // which treats 404 as a failure.
        Assert.Equal(("", "sad"), (request.Error, request.Text));
        Assert.StartsWith("POST /x ", await received);
        // In form encoding the space becomes + and the ampersand %26, so "1 &2" is sent as 1+%262.
        Assert.EndsWith("a=1+%262", await received);
    }

    [Fact]
    public void The_error_page_for_a_missing_file_is_not_mistaken_for_the_file()
    {
        using ContentServer server = new();
        UrlRequest missing = Finished(UrlRequest.Get(server.Url + "/Version.bytes"));
        Assert.Null(missing.Bytes);
        Assert.Contains("404", missing.Error);
    }

    [Theory]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("no address")]
    public void A_request_to_an_unreachable_or_invalid_address_reports_an_error(string url)
    {
        UrlRequest request = Finished(UrlRequest.Send("PUT", url, [1]));
        Assert.Null(request.Bytes);
        Assert.NotEqual("", request.Error);
    }

    private static async Task<string> Answer(TcpListener server, string answer)
    {
        using TcpClient client = await server.AcceptTcpClientAsync();
        byte[] buffer = new byte[4096];
        string received = "";
        // The request can arrive in several pieces, so reading goes on until the end of the form,
        // "262", or until the client closes the connection and the count is 0.
        while (!received.EndsWith("262", StringComparison.Ordinal) && await client.GetStream().ReadAsync(buffer) is > 0 and int count)
            received += Encoding.ASCII.GetString(buffer, 0, count);
        await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes(answer));
        return received;
    }

    private static UrlRequest Finished(UrlRequest request)
    {
        // Polls on the calling thread, and fails the test instead of hanging if the request never
        // ends.
        Assert.True(SpinWait.SpinUntil(() => request.IsDone, Patience.Milliseconds), "The request doesn't end.");
        return request;
    }
}
