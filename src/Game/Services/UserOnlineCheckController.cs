/*
 * Adds up the seconds in which the game has focus and stores them with the time of the last
 * update. Focus changes, quitting and reads of the total all go through Update, which closes the
 * span since the previous update and starts the next. The subscriptions made in PostLoadInit are
 * taken back in LateDispose.
 */
using MemoryPack;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class UserOnlineStorage
{
    [MemoryPackOrder(0)] public int SecondsSpendOnline { get; set; }
    [HappenedAt, MemoryPackOrder(1)] public StoredTimestamp LastUpdateTimestamp { get; set; } = -1;
}

[StoredAs("Zarnock.Player.UserOnlineStorageModel")]
public sealed class UserOnlineStorageModel : BinaryDataModel<UserOnlineStorage>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>Counts the seconds for which the game has had the player's attention, over all starts.</summary>
public sealed class UserOnlineCheckController(UserOnlineStorageModel model, GameHost host) : IPreLoadInit, ILateDisposable
{
    bool m_isCounting;

    public int Order => 0;

    public void PostLoadInit()
    {
        // Counting is still off in this first call, so Update only sets the timestamp. The time
        // since the last run is thus not added.
        OnFocusChanged(host.IsFocused);
        host.FocusChanged.Add(OnFocusChanged);
        host.Quitting.Add(Update);
    }

    public void LateDispose()
    {
        host.FocusChanged.Remove(OnFocusChanged);
        host.Quitting.Remove(Update);
    }

    public int GetSecondsSpendOnline()
    {
        if (m_isCounting) Update();
        return model.Data.SecondsSpendOnline;
    }

    void OnFocusChanged(bool hasFocus)
    {
        // Must come before the flag changes, since the span that ends here belongs to the old
        // state.
        Update();
        m_isCounting = hasFocus;
    }

    /// <summary>A clock that is set back takes nothing away.</summary>
    void Update()
    {
        var now = TimeExtensions.GetNowTimestamp();
        // From 100 to 160 adds 60; from 100 back to 90 adds 0.
        if (m_isCounting) model.Data.SecondsSpendOnline += (int)Math.Max(now - model.Data.LastUpdateTimestamp, 0);
        model.Data.LastUpdateTimestamp = now;
        model.Save();
    }
}
