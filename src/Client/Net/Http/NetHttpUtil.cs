using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

public delegate void Http_ResponseSuccess(string? strData);

public delegate void Http_ResponseFailed(string strMSG);

/// <summary>Sends single requests to web servers.</summary>
public sealed class NetHttpUtil : Behaviour
{
    public bool HttpPost(string url, byte[]? data, Http_ResponseSuccess? funcSuccess, Http_ResponseFailed? funcFailed) => false;

    public bool HttpPost(string url, Dictionary<string, string>? data, Http_ResponseSuccess? funcSuccess, Http_ResponseFailed? funcFailed) => false;

    public bool HttpPut(string url, byte[]? data, Http_ResponseSuccess? funcSuccess, Http_ResponseFailed? funcFailed) => false;
}
