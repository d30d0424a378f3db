/*
 * Creates and changes tickets at the support desk over HTTP, with JSON bodies. NewTicket and Body
 * build the JSON, Ask sends it with the agent's credentials, and the Reply that comes back is
 * judged by its status. Files go first: CommentWithFiles uploads them one by one through
 * UploadFile and puts the returned tokens into the ticket's comment. Sending a ticket lets a
 * failed connection reach the caller as an exception, while uploads, later comments, tags and
 * replies catch failures and log them.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>
/// The client of the support desk's REST interface. A desk that can't be reached is an <see cref="HttpRequestException"/> wherever no other
/// result is named for a failure.
/// </summary>
public sealed partial class ZendeskUtils(ZendeskSupportConfig config)
{
    const string TicketsPath = "api/v2/tickets.json";

    /// <summary>False when the desk refuses it. The player waits for it, and so not for long.</summary>
    public async Task<bool> SendTicket(string heading, string text, string tag, IReadOnlyDictionary<string, string>? customFields)
    {
        // The timeout is 10 here in place of Ask's default of 100. Only a refusal gives false;
        // when no reply comes at all, Ask throws and the exception passes through to the caller.
        var reply = await Ask(HttpMethod.Post, TicketsPath, NewTicket(heading, new() { ["body"] = text }, [tag], customFields), timeout: 10);
        if (reply.IsSuccess) Log.Info("The ticket has been sent successfully!");
        else Log.Error($"Error when sending the ticket: {reply.Reason}");
        return reply.IsSuccess;
    }

    public Task<int> SendTicketWithFiles(string heading, string text, string tag, IReadOnlyDictionary<string, string>? customFields,
        IReadOnlyList<FileAttachment>? attachments) => SendTicketWithFiles(heading, text, [tag], customFields, attachments);

    /// <summary>The number of the ticket; 0 when the desk refuses it. A file that does not arrive is left out.</summary>
    public async Task<int> SendTicketWithFiles(string heading, string text, IReadOnlyList<string> tags, IReadOnlyDictionary<string, string>? customFields,
        IReadOnlyList<FileAttachment>? attachments)
    {
        Log.Info($"Sending ticket with files: {heading}");
        // The uploads must finish before the ticket is posted, since the ticket refers to its
        // files by their tokens. Null attachments count as none, which gives a comment with an
        // empty uploads list.
        var reply = await Ask(HttpMethod.Post, TicketsPath, NewTicket(heading, await CommentWithFiles(text, attachments ?? []), tags, customFields));
        if (!reply.IsSuccess)
        {
            Log.Error($"Error when sending the ticket: {reply}");
            return 0;
        }
        // The text is parsed only after a success. A reply without ticket.id also ends as 0,
        // because the missing token casts to null.
        var id = (int?)reply.Json.SelectToken("ticket.id") ?? 0;
        Log.Info($"The ticket {id} has been sent successfully!");
        return id;
    }

    /// <summary>The token by which a ticket takes the file; empty after any failure.</summary>
    public async Task<string> UploadFile(FileAttachment attachment)
    {
        var name = attachment.FileName;
        try
        {
            // MediaTypeHeaderValue.Parse throws on a malformed content type. Being inside the try,
            // that too becomes an empty token, so one bad file does not stop the ticket it belongs
            // to.
            var content = new ByteArrayContent(attachment.Data) { Headers = { ContentType = MediaTypeHeaderValue.Parse(attachment.ContentType) } };
            // The file itself is the raw body and its name travels in the query, so the name is
            // escaped: "a b&c.png" becomes "a%20b%26c.png". Unescaped, the "&" would cut the name
            // short.
            var reply = await Ask(HttpMethod.Post, $"api/v2/uploads.json?filename={Uri.EscapeDataString(name)}", content);
            if (!reply.IsSuccess) Log.Error($"Error uploading file {name}: {reply}");
            else if ((string?)reply.Json.SelectToken("upload.token") is not { Length: > 0 } token) Log.Error($"Failed to get upload token for {name}");
            else
            {
                Log.Info($"File {name} uploaded successfully.");
                return token;
            }
        }
        catch (Exception e)
        {
            Log.Error($"Exception uploading file {name}: {e.Message}");
        }
        // Reached after a refusal, a reply without a usable token, or an exception.
        // CommentWithFiles takes the empty string as a sign to skip the file.
        return "";
    }

    /// <summary>A failure is only logged.</summary>
    public async Task AddCommentWithFiles(int ticketId, IReadOnlyList<FileAttachment> attachments)
    {
        try
        {
            var comment = await CommentWithFiles($"System files attached ({Device.Current.Id})", attachments);
            var reply = await Ask(HttpMethod.Put, PathOf(ticketId), Body(new() { ["comment"] = comment }));
            if (reply.IsSuccess) Log.Info($"[ZendeskUtils] Files attached to ticket {ticketId} successfully!");
            else Log.Error($"[ZendeskUtils] Error attaching files to ticket {ticketId}: {reply.Reason}");
        }
        catch (Exception e)
        {
            Log.Error($"[ZendeskUtils] Exception attaching files to ticket {ticketId}: {e.Message}");
        }
    }

    /// <summary>A failure is only logged.</summary>
    public Task AddTag(string ticketId, string tag) => AddTag(ticketId, tag, closes: false);

    /// <summary>A failure is only logged.</summary>
    public Task AddTagAndCloseTicket(string ticketId, string tag) => AddTag(ticketId, tag, closes: true);

    /// <summary>Answers the player, whose turn it is then. A failure is only logged.</summary>
    public Task ReplyToTicket(int ticketId, string message) => Tell($"[{ticketId}] ", async () =>
    {
        // The comment and the new status go in one request, so there is no moment between two
        // calls in which the ticket is answered but not yet pending.
        var change = new JObject { ["comment"] = new JObject { ["body"] = message, ["public"] = true }, ["status"] = "pending" };
        var reply = await Ask(HttpMethod.Put, PathOf(ticketId), Body(change));
        return reply.IsSuccess ? "Reply added successfully." : $"Failed to add reply. Status code: {reply.Status}";
    });

    /// <summary>
    /// Reads the ticket's present tags and writes the whole list back with the new one at the end,
    /// because the update replaces the list: ["a", "b"] with "c" is sent as ["a", "b", "c"]. A tag
    /// that is already there is not looked for.
    /// </summary>
    Task AddTag(string ticketId, string tag, bool closes) => Tell("", async () =>
    {
        // The id is a string here and is escaped before it becomes part of the path; PathOf needs
        // no escaping as it takes a number.
        var path = $"api/v2/tickets/{Uri.EscapeDataString(ticketId)}.json";
        // Both a refused read and a reply without ticket.tags throw here, before anything is
        // written. Going on with an empty list would wipe the tags the ticket has. Tell logs the
        // first as "Request error" and the second as "Unexpected error".
        var tags = (JArray)(await Read(path)).Json.SelectToken("ticket.tags", errorWhenNoMatch: true)!;
        var change = new JObject { ["tags"] = new JArray(tags.Children(), tag) };
        if (closes) change["status"] = "closed";
        var reply = await Ask(HttpMethod.Put, path, Body(change));
        return reply.IsSuccess
            ? closes ? "Tag added and ticket closed successfully." : "Tag added successfully."
            : $"{(closes ? "Failed to update ticket" : "Failed to add tag")}. Status code: {reply.Status}";
    });

    /// <summary>Logs how a change went.</summary>
    static async Task Tell(string prefix, Func<Task<string>> change)
    {
        // The text that the change returns becomes the log line, so a refusal is reported by the
        // change itself and only exceptions come to the catch. With the prefix "[42] " a good
        // reply reads "[42] Reply added successfully."
        try
        {
            Log.Info(prefix + await change());
        }
        catch (Exception e)
        {
            Log.Info($"{prefix}{(e is HttpRequestException ? "Request" : "Unexpected")} error: {e.Message}");
        }
    }

    async Task<JObject> CommentWithFiles(string text, IReadOnlyList<FileAttachment> attachments)
    {
        var uploads = new JArray();
        foreach (var attachment in attachments)
        {
            Log.Info($"Uploading attachment: {attachment.FileName}");
            // An upload that failed has logged its own reason, so the loop just goes on with the
            // next file.
            if (await UploadFile(attachment) is not { Length: > 0 } token) continue;
            uploads.Add(token);
        }
        return new() { ["body"] = text, ["uploads"] = uploads };
    }

    /// <summary>
    /// Null custom fields become an empty array, as the ticket is built with the same four
    /// properties either way.
    /// </summary>
    static StringContent NewTicket(string heading, JObject comment, IReadOnlyList<string> tags, IReadOnlyDictionary<string, string>? customFields) => Body(new()
    {
        ["subject"] = heading,
        ["comment"] = comment,
        ["tags"] = new JArray(tags),
        ["custom_fields"] = new JArray(customFields?.Select(field => new JObject { ["id"] = field.Key, ["value"] = field.Value }) ?? []),
    });

    /// <summary>
    /// The desk expects the properties inside a "ticket" object, so callers pass just the inner
    /// part: {"status":"pending"} is sent as {"ticket":{"status":"pending"}}.
    /// </summary>
    static StringContent Body(JObject ticket) => new(new JObject { ["ticket"] = ticket }.ToString(Formatting.None), Encoding.UTF8, "application/json");

    static string PathOf(int ticketId) => $"api/v2/tickets/{ticketId}.json";

    /// <summary>For what must be there.</summary>
    async Task<Reply> Read(string address)
    {
        // Turns a refusal into an exception, so that callers can use the reply without checking
        // it.
        var reply = await Ask(HttpMethod.Get, address);
        return reply.IsSuccess ? reply : throw new HttpRequestException($"{reply.Status} - {reply.Reason}", null, reply.Status);
    }

    /// <param name="address">A path at the desk, or a whole address that one of its replies named.</param>
    async Task<Reply> Ask(HttpMethod method, string address, HttpContent? body = null, double timeout = 100)
    {
        // The added slash keeps a path in the configured address: a base of "/a/" resolves to
        // "/a/api/v2/tickets.json", while with "/a" the last part would be replaced and lost.
        if (!Uri.TryCreate($"{config.Url}/", UriKind.Absolute, out var desk)) throw new HttpRequestException("The support desk has no address.");
        // A relative path is resolved against the desk, and a whole address stands as it is, which
        // is why the target may lie elsewhere.
        var target = new Uri(desk, address);
        using var call = new WebCall(method, target.AbsoluteUri, body) { Timeout = timeout };
        // A reply may point anywhere, but only the desk itself is told the agent's token.
        if (desk.IsBaseOf(target)) call.SetHeader("Authorization", $"Basic {Convert.ToBase64String(Encoding.ASCII.GetBytes($"{config.Email}/token:{config.ApiToken}"))}");
        await call.SendAsync();
        // A protocol error still carries the desk's answer, so it comes back as a Reply whose
        // IsSuccess is false. Other results have no answer to judge and throw.
        return call.Result is WebResult.Success or WebResult.ProtocolError
            ? new((HttpStatusCode)call.ResponseCode, call.ReasonPhrase, call.Text)
            : throw new HttpRequestException(call.Error);
    }

    /// <summary>
    /// Json parses Text anew at each access, so read it once, and after IsSuccess has been checked.
    /// </summary>
    sealed record Reply(HttpStatusCode Status, string Reason, string Text)
    {
        public bool IsSuccess => (int)Status is >= 200 and < 300;
        public JObject Json => JsonTree.Parse<JObject>(Text);

        public override string ToString() => $"{Status} - {Reason}. Response: {Text}";
    }
}
