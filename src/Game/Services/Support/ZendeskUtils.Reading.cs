/*
 * Searches and reads tickets through the desk's web interface. The lists go from page to page by
 * the next_page address in each reply, until there is none or a limit is reached. Saves are not
 * part of a ticket's own JSON, so GetMetafileContent asks for its comments and then for the file,
 * which costs one or two more requests for each ticket, made one after another.
 */
using Newtonsoft.Json.Linq;
using Zarnock.Engine;

namespace Zarnock.Game.Services;

// For the tools of those who answer: the game itself reads no tickets.
partial class ZendeskUtils
{
    const string NewestFirst = "sort_by=created_at&sort_order=desc";
    const int MostTickets = 3000, MostTicketsByTag = 1000, PageSize = 100;

    /// <summary>0 when there is none, and after any failure.</summary>
    public async Task<int> FindTicketByDeviceId(string deviceId)
    {
        try
        {
            // Escaped as a whole, since spaces and colons belong to the search and not to the
            // address: "type:ticket" is sent as "type%3Aticket".
            var query = Uri.EscapeDataString($"type:ticket custom_field_{ZendeskDataGenerator.DeviceIdFieldId}:{deviceId}");
            Log.Info($"[ZendeskUtils] Searching ticket: {query}");
            var reply = await Ask(HttpMethod.Get, $"api/v2/search.json?query={query}");
            Log.Info($"[ZendeskUtils] Search response: {reply.Status} - {reply.Text}");
            // An empty array has no first element, so no hit ends here just like a refused
            // request. Of several hits the first in the reply is taken.
            if (!reply.IsSuccess || reply.Json["results"] is not JArray { First: { } found }) return 0;
            var id = (int)found["id"]!;
            Log.Info($"[ZendeskUtils] Found ticket {id} for device {deviceId}");
            return id;
        }
        catch (Exception e)
        {
            Log.Error($"[ZendeskUtils] Error searching ticket by device ID: {e.Message}");
            return 0;
        }
    }

    /// <summary>
    /// A refused request gives null, but an exception goes on to the caller, unlike in
    /// FindTicketByDeviceId.
    /// </summary>
    public async Task<ZendeskTicket?> GetZendeskTicketById(int ticketId)
    {
        var reply = await Ask(HttpMethod.Get, PathOf(ticketId));
        Log.Info($"Response status: {reply.Status}");
        if (reply.IsSuccess) return ZendeskTicket.CreateTicket(reply.Json["ticket"]!, await GetMetafileContent(ticketId));
        Log.Error($"Failed to get ticket {ticketId}. Status: {reply.Status}");
        return null;
    }

    /// <summary>Those that came after a known one, the newest first.</summary>
    public async Task<List<ZendeskTicket>> GetZendeskTickets(int minTicketId)
    {
        var tickets = new List<ZendeskTicket>();
        for (var address = $"{TicketsPath}?{NewestFirst}"; !string.IsNullOrEmpty(address);)
        {
            var reply = await Read(address);
            Log.Info($"response {reply.Status}");
            var page = reply.Json;
            foreach (var ticket in page["tickets"]!)
            {
                var id = (int)ticket["id"]!;
                // Relies on the order of the list: once a known id turns up, those after it are
                // older. With 120 as the known one, 123 and 121 are kept and 120 itself ends the
                // search.
                if (id <= minTicketId) return Reached();
                tickets.Add(ZendeskTicket.CreateTicket(ticket, await GetMetafileContent(id)));
                Log.Info($"ticketId {id}");
            }
            // Looked at only after a whole page, so the list can grow past the limit: 2950 tickets
            // and a page of 100 give 3050.
            if (tickets.Count >= MostTickets) return Reached();
            address = (string?)page["next_page"];
        }
        return tickets;

        List<ZendeskTicket> Reached()
        {
            Log.Info("targetTicketReached");
            return tickets;
        }
    }

    /// <summary>The newest with a tag; when the desk refuses a page, those before it.</summary>
    public async Task<List<ZendeskTicket>> GetZendeskTicketsByTag(string tag, int maxCount, bool isMetafileLoaded)
    {
        // A maxCount of 5000 is cut to 1000; with 0 or less no request is made and the list is
        // empty.
        var (tickets, limit) = (new List<ZendeskTicket>(), Math.Min(maxCount, MostTicketsByTag));
        var address = $"api/v2/search.json?query={Uri.EscapeDataString($"type:ticket tags:{tag}")}&{NewestFirst}&per_page={PageSize}";
        while (!string.IsNullOrEmpty(address) && tickets.Count < limit)
        {
            var reply = await Ask(HttpMethod.Get, address);
            if (!reply.IsSuccess)
            {
                Log.Error($"[ZendeskUtils] Search by tag '{tag}' failed: {reply.Status}. Response: {reply.Text}");
                break;
            }
            var page = reply.Json;
            // A page without results ends the search even if it names a next one.
            if (page["results"] is not JArray { Count: > 0 } results) break;
            // Unlike the list above, this one never exceeds its limit: with 250 wanted, three full
            // pages give 100, 100 and 50.
            foreach (var ticket in results.Take(limit - tickets.Count))
                tickets.Add(ZendeskTicket.CreateTicket(ticket, isMetafileLoaded ? await GetMetafileContent((int)ticket["id"]!) : null));
            Log.Info($"[ZendeskUtils] Tag '{tag}': loaded {tickets.Count} of {page["count"]}");
            address = (string?)page["next_page"];
        }
        return tickets;
    }

    /// <summary>The first file of saves that came with a ticket, or null.</summary>
    public async Task<string?> GetMetafileContent(int ticketId)
    {
        var comments = (await Read($"api/v2/tickets/{ticketId}/comments.json")).Json;
        // The first of these names is the one under which ZendeskDataGenerator attaches the saves.
        // The comment holds only the file's address, so the text takes another request.
        var file = comments.SelectTokens("comments[*].attachments[*]").FirstOrDefault(file => (string?)file["file_name"] is "metafile.txt" or "Save.txt");
        return file is null ? null : (await Read((string)file["content_url"]!)).Text;
    }
}
