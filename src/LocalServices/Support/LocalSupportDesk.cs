/*
 * Serves a small part of a support desk's web API out of folders on the disk. Answer checks the
 * account and picks the reply by method and path; LocalSupportChat goes without HTTP and calls
 * FindOpen and Write directly. Files arrive by Upload, wait in m_uploads under a token, and are
 * saved by AddComment when a comment names that token, so an upload has to come before its
 * comment. Write makes and changes tickets, and Read checks each one on its way back in.
 */
using System.Globalization;
using System.Net;
using System.Text;
using System.Web;
using Newtonsoft.Json.Linq;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>
/// Answers for the support desk. Each ticket is a folder of "Support", beside the saves, with "ticket.json" and the files that came with
/// it: the player can hand it to whoever helps.
/// </summary>
public sealed class LocalSupportDesk(ZendeskSupportConfig account, GameTime time) : LocalEndpoint("support")
{
    const int PageSize = 100;

    // They wait here until a ticket takes them.
    readonly Dictionary<string, (string Name, byte[] Data)> m_uploads = [];

    public static string Folder => Path.Combine(Folders.Persistent, "Support");

    /// <summary>The newest first.</summary>
    static IEnumerable<int> Ids => !Directory.Exists(Folder) ? []
        : Directory.GetDirectories(Folder).Select(folder => int.TryParse(Path.GetFileName(folder), out var id) ? id : 0).Where(id => id > 0).OrderDescending();

    /// <summary>
    /// Read one by one as they are asked for, so FindOpen opens no more files than it needs to
    /// reach its match.
    /// </summary>
    static IEnumerable<JObject> Tickets => Ids.Select(Read).OfType<JObject>();

    public static string FolderOf(int ticketId) => Path.Combine(Folder, ticketId.ToString(CultureInfo.InvariantCulture));

    /// <summary>The newest ticket with a tag that is not closed.</summary>
    internal JObject? FindOpen(string tag)
    {
        lock (Lock) return Tickets.FirstOrDefault(ticket => Matches(ticket, $"tags:{tag}") && (string?)ticket["status"] != "closed");
    }

    /// <summary>Changes a ticket, or makes one.</summary>
    internal JObject Write(JObject? ticket, JToken change)
    {
        // One lock spans the choice of an id and the making of its folder, so that two writers
        // can't get the same number.
        lock (Lock)
        {
            // The id is one above the highest folder, even if no ticket can be read from that:
            // after 1, 2 and 7 comes 8, and without any folder 0 + 1 = 1. Tags and comments start
            // as arrays because Read accepts nothing else.
            ticket ??= new()
            {
                ["id"] = Ids.FirstOrDefault() + 1, ["created_at"] = time.UtcNow.ToString("s") + "Z", ["status"] = "new", ["tags"] = new JArray(),
                ["description"] = change.SelectToken("comment.body"), ["comments"] = new JArray(),
            };
            var id = (int)ticket["id"]!;
            // Needed before AddComment, which writes attachments into this folder; they are on the
            // disk before ticket.json names them.
            Directory.CreateDirectory(FolderOf(id));
            // Each of these replaces the old value whole, tags included; a change can't touch
            // other members, such as the id.
            foreach (var member in (string[])["subject", "status", "tags", "custom_fields"])
                if (change[member] is { } value) ticket[member] = value;
            if (change["comment"] is JObject comment) AddComment(id, (JArray)ticket["comments"]!, comment);
            SafeFile.Write(PathOf(id), Encoding.UTF8.GetBytes(ticket.ToString()));
            return ticket;
        }
    }

    protected override HttpResponseMessage Answer(HttpRequestMessage request, string[] path)
    {
        if (request.Headers.Authorization?.Parameter != Convert.ToBase64String(Encoding.ASCII.GetBytes($"{account.Email}/token:{account.ApiToken}")))
            return new(HttpStatusCode.Unauthorized);
        var query = HttpUtility.ParseQueryString(request.RequestUri!.Query);
        // The guards let a ticket that is not found fall through to 404. In a search all terms
        // have to match, and an empty query finds nothing, since "" has no colon and fits no kind
        // of term.
        return (request.Method.Method, path) switch
        {
            ("POST", ["api", "v2", "uploads.json"]) => Upload(query["filename"] ?? "", BodyOf(request)),
            ("POST", ["api", "v2", "tickets.json"]) => Json(new JObject { ["ticket"] = Write(null, Change()) }, HttpStatusCode.Created),
            ("GET", ["api", "v2", "tickets.json"]) => Page("tickets", Tickets),
            ("GET", ["api", "v2", "search.json"]) => Page("results", Tickets.Where(ticket => (query["query"] ?? "").Split(' ').All(term => Matches(ticket, term)))),
            ("GET", ["api", "v2", "tickets", var id]) when Find(id) is { } ticket => Json(new JObject { ["ticket"] = ticket }),
            ("PUT", ["api", "v2", "tickets", var id]) when Find(id) is { } ticket => Json(new JObject { ["ticket"] = Write(ticket, Change()) }),
            ("GET", ["api", "v2", "tickets", var id, "comments.json"]) when Find(id) is { } ticket => Json(new JObject { ["comments"] = ticket["comments"] }),
            ("GET", ["files", var id, var name]) when Folders.PathInside(Folder, Path.Combine(id, name)) is var file && File.Exists(file) =>
                new(HttpStatusCode.OK) { Content = new ByteArrayContent(File.ReadAllBytes(file)) },
            _ => new(HttpStatusCode.NotFound),
        };

        JToken Change() => Parse(BodyOf(request)).SelectToken("ticket", errorWhenNoMatch: true)!;

        HttpResponseMessage Page(string name, IEnumerable<JObject> found)
        {
            // With 250 tickets, page 2 skips 100 and takes 100, and as 200 < 250 it links to page
            // 3; there 300 < 250 fails, and next_page is null. The rest of the query goes along in
            // the link.
            var (tickets, page) = (found.ToList(), int.TryParse(query["page"], out var number) ? number : 1);
            query["page"] = (page + 1).ToString(CultureInfo.InvariantCulture);
            return Json(new JObject
            {
                [name] = new JArray(tickets.Skip((page - 1) * PageSize).Take(PageSize)),
                ["count"] = tickets.Count,
                ["next_page"] = page * PageSize < tickets.Count ? $"{request.RequestUri.GetLeftPart(UriPartial.Path)}?{query}" : null,
            });
        }
    }

    HttpResponseMessage Upload(string name, byte[] data)
    {
        // The name becomes part of a file's name in the ticket's folder, so one with a separator
        // is refused.
        if (name == "" || name.AsSpan().ContainsAny('/', '\\', ':')) return new(HttpStatusCode.UnprocessableEntity);
        var token = Guid.NewGuid().ToString("N");
        m_uploads[token] = (name, data);
        return Json(new JObject { ["upload"] = new JObject { ["token"] = token } }, HttpStatusCode.Created);
    }

    void AddComment(int ticketId, JArray comments, JObject comment)
    {
        var attachments = new JArray();
        foreach (var token in comment["uploads"] ?? new JArray())
        {
            // Removed as it is taken, so a token serves one comment; an unknown one is passed
            // over.
            if (!m_uploads.Remove((string?)token ?? "", out var upload)) continue;
            // The comment's number in front keeps equal names of different comments apart: "a.png"
            // in the second becomes "2-a.png".
            var file = $"{comments.Count + 1}-{upload.Name}";
            File.WriteAllBytes(Folders.PathInside(FolderOf(ticketId), file), upload.Data);
            attachments.Add(new JObject { ["file_name"] = upload.Name, ["content_url"] = $"{Address}/files/{ticketId}/{Uri.EscapeDataString(file)}" });
        }
        // Only the desk's own people say of a comment that it is public.
        comments.Add(new JObject { ["body"] = comment["body"], ["by_agent"] = comment["public"] is not null, ["attachments"] = attachments });
    }

    /// <param name="term">"type:ticket", "tags:NAME" or "custom_field_ID:VALUE".</param>
    static bool Matches(JObject ticket, string term) => term.Split(':', 2) switch
    {
        ["type", var type] => type == "ticket",
        ["tags", var tag] => ticket["tags"]?.Values<string>().Contains(tag) == true,
        [var field, var value] => ZendeskTicket.GetCustomFieldValue(ticket, field.Replace("custom_field_", "")) == value,
        _ => false,
    };

    /// <summary>
    /// Takes "12.json" and "12" alike; what is no number gives null.
    /// </summary>
    static JObject? Find(string id) => int.TryParse(Path.GetFileNameWithoutExtension(id), out var number) ? Read(number) : null;

    /// <summary>Null for one that somebody else made, and that is none: it would keep all others from being read.</summary>
    static JObject? Read(int id) => SafeFile.TryRead(PathOf(id), json =>
    {
        var ticket = Parse(json);
        // The id must be the folder's own number, or a later Write would save the ticket
        // elsewhere. The types are checked here because other methods cast these members without
        // asking again; custom_fields may be missing.
        return ticket["id"] is JValue { Value: long number } && number == id && AreAll(ticket["tags"], JTokenType.String)
            && AreAll(ticket["comments"], JTokenType.Object) && AreAll(ticket["custom_fields"] ?? new JArray(), JTokenType.Object)
            && AreAll(new JArray(ticket.SelectTokens("comments[*].body")), JTokenType.String) ? ticket : throw new InvalidDataException("It is no ticket.");

        static bool AreAll(JToken? list, JTokenType type) => list is JArray items && items.All(item => item.Type == type);
    });

    static string PathOf(int id) => Path.Combine(FolderOf(id), "ticket.json");
}
