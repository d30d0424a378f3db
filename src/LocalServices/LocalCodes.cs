using System.Net;
using System.Text;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.LocalServices;

/// <summary>
/// Answers for the service of codes. Each is a file of its name in "Codes", beside the saves, and works on whichever computer it is copied
/// to. The gifts of <c>content/server/codes</c> come with the game, and so do levels. Whoever takes a gift remembers its code.
/// </summary>
public sealed class LocalCodes() : LocalEndpoint("codes")
{
    const string Gifts = "GiftCodesApi";

    public static string Folder => Path.Combine(Folders.Persistent, "Codes");

    protected override HttpResponseMessage Answer(HttpRequestMessage request, string[] path) => (request.Method.Method, path) switch
    {
        ("GET", ["api", Gifts, var code]) => Give(ReadShipped("codes", code.ToUpperInvariant()) ?? Read(code.ToUpperInvariant())),
        ("GET", ["api", "EndlessPromoCodes", var code]) => Give(ReadShipped("code-levels", code.ToUpperInvariant()) ?? Read(code)),
        ("GET", ["api", "ProgressTransferApi", var code]) => Give(Read(code)),
        ("POST", ["api", Gifts]) => Keep(request, "GiftCodeId", "GiftJson", ignoresCase: true),
        ("POST", ["api", "EndlessPromoCodes"]) => Keep(request, "PromoId", "PromoJson"),
        ("POST", ["api", "ProgressTransferApi"]) => Keep(request, "ProgressCodeId", "ProgressJson"),
        _ => new(HttpStatusCode.NotFound),
    };

    static HttpResponseMessage Keep(HttpRequestMessage request, string codeName, string textName, bool ignoresCase = false)
    {
        var body = Parse(BodyOf(request));
        if ((string?)body[codeName] is not { } code || (string?)body[textName] is not { } text) return new(HttpStatusCode.BadRequest);
        SafeFile.Write(PathOf(ignoresCase ? code.ToUpperInvariant() : code), Encoding.UTF8.GetBytes(text));
        return new(HttpStatusCode.Created);
    }

    static HttpResponseMessage Give(string? text) => text is null ? new(HttpStatusCode.NotFound) : new(HttpStatusCode.OK) { Content = new StringContent(text) };

    static string? ReadShipped(string folder, string code) =>
        AssetCatalog.Entries.FirstOrDefault(entry => entry.File == $"server/{folder}/{code}.json") is { } shipped ? File.ReadAllText(shipped.FilePath).CompressToBase64() : null;

    static string? Read(string code) => File.Exists(PathOf(code)) ? File.ReadAllText(PathOf(code)) : null;

    static string PathOf(string code) => code != "" && code.All(c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-')
        ? Path.Combine(Folder, $"{code}.txt")
        : throw new FormatException("That is no code.");
}
