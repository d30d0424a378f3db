/*
 * Offers a debug page for picking, starting, resetting and ending chains. Select moves
 * m_offerIndex, OfferId turns it into the id of a chain, and StartOffer starts that one. Starting
 * and finishing go through the module, while the other commands change the model directly and must
 * save it themselves.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Features.Offers;

public sealed class ChainOffersDebug : BaseModuleDebug
{
    const string Page = "Chain Offers";

    [Inject] readonly ChainOffersModule m_module = null!;
    [Inject] readonly ChainOffersDataModel m_model = null!;
    [Inject] readonly ChainOffersProvider m_provider = null!;

    int m_offerIndex;

    /// <summary>
    /// The index runs freely both ways and is wrapped here. With 3 chains, −1 % 3 is −1, plus 3 is
    /// 2, so one step back from the first gives the last.
    /// </summary>
    [Category(Page), Sort(2)]
    public string OfferId => m_provider.GetRemoteData().Offers is { Length: > 0 and var count } offers ? offers[(m_offerIndex % count + count) % count].OfferId : "";

    [Category(Page), Sort(-2)]
    public void ClearOffersData()
    {
        // Must come first: it reports the end from data that the next lines remove. ClearData
        // keeps the start days, so they are emptied apart, and the chain may begin again today.
        m_module.FinishCurrentOffer();
        m_model.ClearData();
        m_model.Data.OffersActivities.Clear();
        m_model.Save();
    }

    [Category(Page), Sort(-1)] public void FinishCurrentOffer() => m_module.FinishCurrentOffer();

    [Category(Page), Sort(0)]
    public void ResetCurrentOffer()
    {
        if (m_module.ActiveOffer.CurrentValue is not { } offer) return;
        // Only the steps begin anew; the chain's id, finish time and stored settings stay.
        m_model.CreateOffersData(TimeExtensions.GetNowTimestamp(), offer.Steps.Count);
        m_model.Save();
    }

    [Category(Page), Sort(1), DisplayName("<")] public void PreviewOffer() => Select(-1);

    [Category(Page), Sort(3), DisplayName(">")] public void NextOffer() => Select(1);

    [Category(Page), Sort(4)] public void StartOffer() => m_module.StartOfferById(OfferId);

    [Category(Page), Sort(5)]
    public void UnlockCurrentReward()
    {
        // Puts the moment at which the current step was unlocked back to 0. With no step unlocked
        // the status is null and nothing is set.
        m_model.GetRewardStatusByIndex(m_model.GetCurrentRewardIndex())?.AvailableTimestamp = 0;
        m_model.Save();
    }

    void Select(int way)
    {
        m_offerIndex += way;
        // OfferId is computed, so the page has to be told that it changed.
        OnPropertyChanged(nameof(OfferId));
    }
}

public sealed class ChainOffersDebugInitializer(Container container) : BaseModuleDebugController<ChainOffersDebug>(container);
