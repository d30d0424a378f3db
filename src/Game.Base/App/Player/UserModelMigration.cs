/*
 * Brings an older save into the present form in two steps, each marked as done by its own flag in
 * Preferences. OnInjected replaces a namespace in the stored text, so it has to run before that
 * text is deserialized. Execute comes after loading, reads the same text in its flat layout and
 * copies the progress into the current bundle of the loaded User.
 */
using Newtonsoft.Json;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.Save;

namespace Zarnock.Game.App;

/// <summary>Takes over the player's progress in the form of earlier versions, once.</summary>
sealed class UserModelMigration(User user) : AbstractWaiter, IInjected
{
    const string SerializationMigrated = "UserSerializationMigrated", ProgressMigrated = "UserProgressMigrated";
    const string OldNames = "Drusk.Core.Modules", Names = "Core.Modules";

    /// <summary>After everything was loaded.</summary>
    public override int Order => -100;

    /// <summary>Renames classes, before any storage reads the text.</summary>
    void IInjected.OnInjected()
    {
        if (Preferences.GetInt(SerializationMigrated) != 0) return;
        if (Preferences.GetString(user.SaveKey) is var text && text.Contains(OldNames)) Preferences.SetString(user.SaveKey, text.Replace(OldNames, Names));
        Preferences.SetInt(SerializationMigrated, 1);
    }

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (Preferences.GetInt(ProgressMigrated) != 0) return true;
        // UserModel doesn't write CurrentLevelNumber at the top level, so a text without it leaves
        // the default of -1 and nothing is copied. The flag is set all the same.
        if (ReadProgress() is { CurrentLevelNumber: not -1 } progress)
        {
            user.Data.CurrentLevelNumber = progress.CurrentLevelNumber;
            // Only the value is taken over, since the bundle keeps its own property object and
            // with it the subscribers.
            user.Data.CurrentLevelIndex.Value = progress.CurrentLevelIndex.Value;
            user.Data.CurrentSubLevel.Value = progress.CurrentSubLevel.Value;
            (user.Data.AttemptsLevel, user.Data.AttemptsCount) = (progress.AttemptsLevel, progress.AttemptsCount);
            user.Save();
            // It is done only when it is on the disk.
            await SaveUtils.WhenSaved();
        }
        Preferences.SetInt(ProgressMigrated, 1);
        return true;
    }

    OldUserProgress? ReadProgress()
    {
        try
        {
            return Preferences.GetString(user.SaveKey) is { Length: > 0 } text ? JsonConvert.DeserializeObject<OldUserProgress>(text, SaveJson.Settings) : null;
        }
        catch (JsonException e)
        {
            // Unreadable text counts as no former progress: Execute then marks the step as done
            // and doesn't try again at the next start.
            Log.Exception(e);
            return null;
        }
    }

    sealed class OldUserProgress
    {
        public int CurrentLevelNumber { get; set; } = -1;
        public ReactiveProperty<int> CurrentLevelIndex { get; } = new(0);
        public ReactiveProperty<int> CurrentSubLevel { get; } = new(0);
        public int AttemptsLevel { get; set; } = -1;
        public int AttemptsCount { get; set; }
    }
}
