/*
 * Checks the publisher of logs, which files them in a folder for their day, and the provider of
 * secrets, which sorts errors into its own codes and keeps a value once read. xUnit makes a new
 * instance for each test, so each one starts its own game, waits in the constructor until it has
 * loaded and disposes of it at the end. Tasks are waited for through m_game rather than awaited.
 */
using System.Net;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;

namespace Zarnock.Game.Tests.Platform;

public sealed class LogUploadTests : IDisposable
{
    readonly StartedGame m_game = new();

    public LogUploadTests() => m_game.Until(() => m_game.IsLoaded);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Logs_are_filed_under_their_day_once_the_key_can_be_had()
    {
        var (publisher, account, time) = (m_game.Container.Resolve<ILogPublisher>(), m_game.Container.Resolve<SecretsConfig>(), new DateTime(2026, 3, 2, 23, 59, 0));
        var day = Path.Combine(Folders.Persistent, "Drive", "Logs", "zarnock", "2026-03-02");
        account.AccessKeyId = "";
        Finish(publisher.PublishAllLogsAsync(time, default));
        Assert.Equal("Can't publish logs: initialization error", m_game.Warnings[^1]);
        Assert.False(Directory.Exists(day));

        // The same publisher is asked again, so a failed initialization must not be remembered.
        // Both uploads are started before either is waited for, and both must land in the one
        // folder.
        account.AccessKeyId = "mended";
        Log.Info("Something to find");
        Finish(Task.WhenAll(publisher.PublishAllLogsAsync(time, default), publisher.PublishLogsAsync("events.txt", "Events", time, default)));
        Assert.Contains("Something to find", File.ReadAllText(Path.Combine(day, $"{Device.Current.Id}_2026-03-02_23-59-00.log")));
        Assert.Equal("Events", File.ReadAllText(Path.Combine(day, "events.txt")));

        // A task that faults never meets this condition, so the first upload has to end with its
        // warning and not with an exception.
        void Finish(Task task) => m_game.Until(() => task.IsCompletedSuccessfully);
    }

    [Fact]
    public void Of_several_folders_all_devices_choose_the_same()
    {
        var (early, late) = (DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddDays(1));
        // "b" and "c" are older than "d" and would win if trashed files or other types counted,
        // and so would "a" if a missing time counted as the earliest. "d" and "e" tie on time, and
        // "d" must win though it is listed later.
        DriveFile[] found = [Folder("a", null), Folder("b", early) with { Trashed = true }, Folder("c", early) with { MimeType = "text/plain" }, Folder("e", late),
            Folder("d", late)];
        Assert.Equal("d", GDriveLogPublisher.ChooseCanonical(found)?.Id);

        static DriveFile Folder(string id, DateTimeOffset? time) => new(id, "zarnock", DriveFile.FolderMimeType, time);
    }

    [Theory]
    [InlineData(SecretsManagerError.ResourceNotFound, HttpStatusCode.BadRequest, "code=NotFound, transient=False, http=<null>")]
    [InlineData(SecretsManagerError.DecryptionFailure, HttpStatusCode.BadRequest, "code=InvalidCredentials, transient=False, http=<null>")]
    [InlineData(SecretsManagerError.Other, HttpStatusCode.Forbidden, "code=AccessDenied, transient=False, http=Forbidden")]
    [InlineData(SecretsManagerError.Other, HttpStatusCode.BadGateway, "code=Unknown, transient=True, http=BadGateway")]
    [InlineData(null, HttpStatusCode.OK, "code=EmptyValue, transient=False, http=<null>")]
    public void A_secret_is_asked_for_until_it_has_come(SecretsManagerError? error, HttpStatusCode status, string header)
    {
        // A named error decides the code by itself and its status is left out of the header; for
        // Other the status decides, so Forbidden gives AccessDenied and BadGateway a transient
        // Unknown.
        var client = new Client { Answer = () => error is null ? "" : throw new SecretsManagerException(error.Value, status) };
        var secrets = new AwsSecretProvider(new(), client);
        Assert.Equal(header, Assert.ThrowsAny<SecretProviderException>(Read).ToLogHeader());
        client.Answer = () => "first";
        Read();
        // The failure above was not kept, but the first value that came is: the client would now
        // answer "second", and the provider must not ask it.
        client.Answer = () => "second";
        Assert.Equal("first", Read());

        string Read() => m_game.Get(() => secrets.GetSecretStringAsync("key"));
    }

    sealed class Client : ISecretsManagerClient
    {
        public required Func<string?> Answer { get; set; }

        public Task<string?> GetSecretValueAsync(SecretsConfig account, string secretId, string versionStage, CancellationToken token) => Task.FromResult(Answer());
    }
}
