/*
 * Checks the client of the support desk against a local desk that keeps each ticket in a folder of
 * its own. Some tests send tickets through ZendeskUtils and read them back, others write
 * ticket.json by hand to get lists and broken records that sending would not produce. The hidden
 * button and the start of the chat are tested on top of that. Every test has its own game, loaded
 * in the constructor, and calls to the desk are driven to their end by m_game.
 */
using System.Net;
using System.Text;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.LocalServices;

namespace Zarnock.Game.Tests.Platform;

public sealed class SupportDeskTests : IDisposable
{
    readonly StartedGame m_game = new();

    public SupportDeskTests() => m_game.Until(() => m_game.IsLoaded);

    ZendeskUtils Desk => m_game.Container.Resolve<ZendeskUtils>();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_ticket_is_read_back_with_the_files_that_arrived()
    {
        // The name that climbs out of the folder is refused and logged, yet the ticket is still
        // created with the other two files.
        FileAttachment[] files = [File("../escape.txt", "lost"), File("Save.txt", "first"), File("metafile.txt", "second")];
        var fields = new Dictionary<string, string> { ["1001"] = "my-device", ["1005"] = "PT" };
        var id = m_game.Get(() => Desk.SendTicketWithFiles("Heading", "Text", "playerdata", fields, files));
        Assert.Matches(@"^Error uploading file \.\./escape\.txt: Unprocessable\w+ - Unprocessable \w+\. Response: ", Assert.Single(m_game.Errors));

        Finish(Desk.AddTagAndCloseTicket($"{id}", "done"));
        var ticket = m_game.Get(() => Desk.GetZendeskTicketById(id))!;
        // AppVersion is null because no field was sent for it. Both files that arrived could be
        // the metafile, and Save.txt is preferred.
        Assert.Equal(("Heading", "Text", "PT", null, "first"), (ticket.Subject, ticket.Description, ticket.Country, ticket.AppVersion, ticket.MetafileContent));
        Assert.Equal(["playerdata", "done"], ticket.Tags);
        Assert.Matches(@"^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\dZ$", ticket.CreatedAt);
        Assert.Equal(id, m_game.Get(() => Desk.FindTicketByDeviceId("my-device")));
        // An unknown device gives 0 and an unknown ticket null, neither of them an exception.
        Assert.Equal(0, m_game.Get(() => Desk.FindTicketByDeviceId("another")));
        Assert.Null(m_game.Get(() => Desk.GetZendeskTicketById(id + 1)));
    }

    [Fact]
    public void Lists_go_over_pages_and_stop_where_they_are_told()
    {
        for (var id = 1; id <= 105; id++)
        {
            Directory.CreateDirectory(LocalSupportDesk.FolderOf(id));
            System.IO.File.WriteAllText(Path.Combine(LocalSupportDesk.FolderOf(id), "ticket.json"),
                $$"""{ "id": {{id}}, "tags": ["{{(id == 50 ? "other" : "bug")}}"], "comments": [] }""");
        }
        // The argument is the last id already known and is itself left out: 2 gives 105 down to 3,
        // which are 103 tickets, newest first.
        Assert.Equal(Enumerable.Range(3, 103).Reverse(), m_game.Get(() => Desk.GetZendeskTickets(2)).Select(ticket => ticket.Id));
        // Of the 105 tickets, number 50 has another tag, which leaves 104. The limit of 5000 is
        // never reached, while the limit of 2 below cuts the list to the newest two.
        Assert.Equal(104, m_game.Get(() => Desk.GetZendeskTicketsByTag("bug", 5000, false)).Count);
        Assert.Equal([105, 104], m_game.Get(() => Desk.GetZendeskTicketsByTag("bug", 2, false)).Select(ticket => ticket.Id));
    }

    [Fact]
    public void A_ticket_that_is_none_keeps_no_other_from_being_read()
    {
        // Only the first is sound. The others have an id that is text, tags that are no list, a
        // comment that is null, a body that is an object, and an id already used by the first.
        string[] tickets =
        [
            """{ "id": 1, "tags": ["bug"], "comments": [{ "body": "Sound." }] }""", """{ "id": "2", "tags": [], "comments": [] }""",
            """{ "id": 3, "tags": "bug", "comments": [] }""", """{ "id": 4, "tags": ["bug"], "comments": [null] }""",
            """{ "id": 5, "tags": ["bug"], "comments": [{ "body": {} }] }""", """{ "id": 1, "tags": ["bug"], "comments": [] }""",
        ];
        foreach (var (index, ticket) in tickets.Index())
        {
            Directory.CreateDirectory(LocalSupportDesk.FolderOf(index + 1));
            System.IO.File.WriteAllText(Path.Combine(LocalSupportDesk.FolderOf(index + 1), "ticket.json"), ticket);
        }
        // The broken tickets are passed over without an error, and the repeated id 1 must not make
        // a second entry.
        Assert.Equal(1, Assert.Single(m_game.Get(() => Desk.GetZendeskTicketsByTag("bug", 10, false))).Id);
    }

    [Fact]
    public void The_token_goes_to_nobody_but_the_desk()
    {
        // It starts with a text so that null at the end proves two things: the file was asked for,
        // and the request had no authorization.
        string? told = "nothing yet";
        // The attachment lies on the same server but outside the support path, so sharing the
        // desk's address must not be enough to be given the token.
        m_game.Server.Answer("support/api/v2/tickets/7/comments.json", _ =>
            Reply($$"""{ "comments": [{ "attachments": [{ "file_name": "Save.txt", "content_url": "{{LocalServer.Address}}elsewhere" }] }] }"""));
        m_game.Server.Answer("elsewhere", request =>
        {
            told = request.Headers.Authorization?.Parameter;
            return Reply("saves");
        });
        Assert.Equal("saves", m_game.Get(() => Desk.GetMetafileContent(7)));
        Assert.Null(told);

        static HttpResponseMessage Reply(string text) => new(HttpStatusCode.OK) { Content = new StringContent(text) };
    }

    [Fact]
    public void The_hidden_button_sends_the_players_data_until_one_ticket_has_arrived()
    {
        Preferences.SetInt("no_ads", 1);
        m_game.Container.Resolve<UserPurchaseModel>().Data.PurchasingData.Add(new() { PurchaseID = "hints", Price = 7.5f });
        m_game.Container.Resolve<UIManager>().ShowPanel<NewSupportPanel>();
        m_game.Until(m_game.Container.Resolve<UIManager>().IsShow<NewSupportPanel>);

        // The first click fails offline, the second sends the ticket, and the third must do
        // nothing. A fixed number of frames is run each time, because an ignored click leaves
        // nothing to wait for.
        foreach (var isOnline in (bool[])[false, true, true])
        {
            m_game.Server.IsOnline = isOnline;
            Scene.FindFirst<ZendeskSendTicketButton>()!.m_button.Click();
            for (var frame = 0; frame < 30; frame++) m_game.Host.Step();
        }

        // Asking for tickets after 0 returns them all, so a second ticket or one from the failed
        // attempt would show up here.
        var ticket = Assert.Single(m_game.Get(() => Desk.GetZendeskTickets(0)));
        Assert.Equal($"Player_ID_{Device.Current.Id}", ticket.Subject);
        Assert.Contains(SaveUtils.GetSaveSnapshotFromString(ticket.MetafileContent!).SaveStorageDataList, record => record.Data.Contains("hints"));
        Assert.Contains("Received: ", System.IO.File.ReadAllText(Path.Combine(LocalSupportDesk.FolderOf(1), "1-Log.txt")));
        // ticket.json is one of the five, so an attachment added or dropped changes this number.
        Assert.Equal(5, Directory.GetFiles(LocalSupportDesk.FolderOf(1)).Length);
        var fields = m_game.Container.Resolve<ZendeskDataGenerator>().GetInvisibleCustomFields();
        // The purchase above gives 7.5 of the 12.5; the rest comes from elsewhere in the player's
        // data.
        Assert.Equal(("12.5", "Booster"), (fields["1010"], fields["1009"]));
    }

    [Fact]
    public void Callers_share_one_start_of_the_chat_and_one_that_failed_is_tried_again()
    {
        var config = new ZendeskSupportConfig();
        // The chat is a new instance of the registered type, so the one the game shares is left
        // untouched.
        var initializer = new ZendeskInitializer((ISupportChat)m_game.Container.Create(m_game.Container.Resolve<ISupportChat>().GetType()), config);
        var first = initializer.EnsureInitializedAsync();
        Assert.Same(first, initializer.EnsureInitializedAsync());
        Assert.False(m_game.Get(() => first));
        // The initializer has to read the configuration anew at each attempt and must not hand out
        // the failed task again.
        config.ChannelId = "channel";
        Assert.True(m_game.Get(initializer.EnsureInitializedAsync));
    }

    void Finish(Task task) => m_game.Until(() => task.IsCompleted);

    /// <summary>
    /// Inside this class File means this method, which is why the tests write System.IO.File in
    /// full.
    /// </summary>
    static FileAttachment File(string name, string text) => new(Encoding.UTF8.GetBytes(text), name);
}
