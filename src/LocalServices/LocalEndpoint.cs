using System.Net;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.LocalServices;

/// <summary>A service with paths of its own on the <see cref="LocalServer"/>. It is asked on any thread, one request at a time.</summary>
public abstract class LocalEndpoint(string name) : IInitializable
{
    /// <summary>The first step of its paths.</summary>
    public string Name => name;

    protected Lock Lock { get; } = new();
    protected string Address => $"{LocalServer.Address}{name}";

    public void Initialize()
    {
        var handler = WebCall.Handler;
        // Somebody may listen in on the way.
        while (handler is DelegatingHandler { InnerHandler: { } inner }) handler = inner;
        (handler as LocalServer)?.Add(this);
    }

    internal HttpResponseMessage Respond(HttpRequestMessage request, string[] path)
    {
        try
        {
            lock (Lock) return Answer(request, path);
        }
        catch (Exception e) when (e is JsonException or ArgumentException or InvalidCastException or FormatException)
        {
            return new(HttpStatusCode.BadRequest);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return new(HttpStatusCode.InternalServerError);
        }
    }

    /// <param name="path">The steps after the service's name.</param>
    protected abstract HttpResponseMessage Answer(HttpRequestMessage request, string[] path);

    protected static byte[] BodyOf(HttpRequestMessage request)
    {
        using var body = new MemoryStream();
        request.Content?.CopyTo(body, null, default);
        return body.ToArray();
    }

    protected static JObject Parse(byte[] json) => JsonTree.Parse<JObject>(Encoding.UTF8.GetString(json));

    protected static HttpResponseMessage Json(JToken json, HttpStatusCode status = HttpStatusCode.OK) =>
        new(status) { Content = new StringContent(json.ToString(Formatting.None), Encoding.UTF8, "application/json") };
}
