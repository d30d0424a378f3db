using System.Text;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>
/// Takes a player's progress to another device. What arrives is checked and put aside, and replaces the saves at the next start, before any
/// feature holds them. It stays aside until all of it is saved, so the game may be ended at any moment. What it replaces is kept.
/// </summary>
public sealed class ProgressTransfer(ServerUtils server, List<DataModel> models, GameTime time) : AbstractWaiter
{
    public const string CodePrefix = "Tr1S";

    public static string ReceivedPath => Path.Combine(Folders.Persistent, "Transfer", "received.txt");

    /// <summary>Straight after the saves are loaded.</summary>
    public override int Order => -100;
    public override bool IsEssential => true;

    /// <summary>The code under which the progress as it is now can be fetched; null when the service has not got it.</summary>
    public async Task<string?> Send()
    {
        var (device, snapshot) = (Device.Current.Id, SaveUtils.GetCurrentsDataModels());
        // Half a progress is worse than none.
        if (snapshot.SaveStorageDataList.Count < models.Count) return null;
        var code = $"{CodePrefix}{device}{TimeExtensions.GetTimestampFromDate(time.LocalNow)}";
        return await server.AddProgressTransferCodeAsync(JsonConvert.SerializeObject(snapshot).CompressToBase64(), code, device.CompressToBase64()) ? code : null;
    }

    /// <summary>After a failure nothing has changed. A code opens somebody's progress, and so is never logged whole.</summary>
    /// <exception cref="IOException">What arrived can't be written.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
    public async Task<bool> Receive(string code)
    {
        ProjectDebug.LogWarning(this, $"[promocode] Был введен промокод на перенос прогресса: {Shorten(code)}");
        var answer = await server.GetProgressTransferCode(code);
        var error = answer.IsSuccess ? PutAside(answer.ResultText) : answer.ResultText;
        ProjectDebug.SendCrashlytics($"[promocode] code:{Shorten(code)} result: {(error is null ? "success" : $"error {error}")}");
        return error is null;
    }

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (!File.Exists(ReceivedPath)) return true;
        try
        {
            SaveUtils.ApplyDataModelsFromSnapshot(Read(File.ReadAllText(ReceivedPath)), IgnoreListConstants.Agreements);
            await SaveUtils.WhenSaved();
        }
        catch (Exception e) when (IsUnreadable(e))
        {
            Log.Write(new(LogSeverity.Error, $"The progress that was received can't be read any more: {e.Message}", e));
        }
        SafeFile.Delete(ReceivedPath);
        return true;
    }

    /// <summary>
    /// Writes down all progress as it is now, for who wants it back: under the name of what arrives, it does. Each has a file of its own, or a second
    /// code would cost it.
    /// </summary>
    /// <exception cref="IOException">It can't be written.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
    internal void KeepReplaced() => SafeFile.Write(
        Path.Combine(Path.GetDirectoryName(ReceivedPath)!, $"replaced {time.LocalNow:yyyy-MM-dd HH-mm-ss}.txt"), Encoding.UTF8.GetBytes(SaveUtils.GetCurrentsDataModelsString()));

    internal static string Shorten(string code) => code.StartsWith(CodePrefix, StringComparison.Ordinal) ? $"{code[..Math.Min(code.Length, 8)]}…" : code;

    /// <summary>What is wrong with it, or null.</summary>
    string? PutAside(string text)
    {
        try
        {
            Read(text);
            KeepReplaced();
            SafeFile.Write(ReceivedPath, Encoding.UTF8.GetBytes(text));
            return null;
        }
        catch (Exception e) when (IsUnreadable(e))
        {
            return e.Message;
        }
    }

    /// <summary>Throws unless every record that this game knows can be read, and there is one.</summary>
    SaveSnapshot Read(string text)
    {
        var snapshot = SaveUtils.GetSaveSnapshotFromString(text);
        var records = (snapshot.SaveStorageDataList ?? []).OfType<SaveStorageData>().ToDictionary(record => record.Key, record => record.Data);
        var known = models.FindAll(model => records.ContainsKey(model.SaveKey));
        return known.Count > 0 && records.Count == snapshot.SaveStorageDataList!.Count
            && known.TrueForAll(model => JsonConvert.DeserializeObject(records[model.SaveKey], model.Persistence.GetType(), SaveJson.Indented) is not null)
            ? snapshot
            : throw new InvalidDataException("The text holds no saves.");
    }

    static bool IsUnreadable(Exception e) => e is FormatException or InvalidDataException or JsonException or ArgumentException;
}
