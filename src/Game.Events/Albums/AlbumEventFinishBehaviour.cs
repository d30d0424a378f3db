using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Albums;

/// <summary>
/// The album is put away by the panel that tells so, or without a word when it is empty or the calendar has long forgotten it. A full one is ended
/// by its reward.
/// </summary>
public sealed class AlbumEventFinishBehaviour(AlbumRemoteDataProvider remote, AlbumDataModel model, GameTime time) : BaseEventFinishBehaviour
{
    static readonly TimeSpan s_longAbsence = TimeSpan.FromDays(14);

    public override void TryFinishEvent(EventStorageData data)
    {
        if (remote.IsModuleEnabled) base.TryFinishEvent(data);
        else PutAway(data);
    }

    public override string Describe(EventStorageData data) =>
        Terms.Translate("Progress NM", model.GetCollectedCardsCount(), remote.GetCurrentAlbumSettings()?.GetAllCardsCount() ?? 0);

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, AlbumModuleConstants.FinishPopupPriority);

    protected override bool HasTakenPart(EventStorageData data) => model.GetCollectedCardsCount() > 0 && remote.GetAlbumSettings(data.EventId) is not null;

    /// <summary>The next album waits for the goodbye to this one, unless the player has been away for long.</summary>
    protected override void FinishEventAsExpired(EventStorageData data)
    {
        if (HasTakenPart(data) && time.UtcNow - data.EndDateTime < s_longAbsence) AddUrgent(GetExpiredStackData(data));
        else base.FinishEventAsExpired(data);
    }
}
