/*
 * Puts event tokens on random free cells, and only then shows them flying there. The tokens are
 * spawned, the booster is used and the save is asked for before the first await, so the result
 * does not hang on the animation. Without a currency event or a field it gives false before it
 * changes anything.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;
using Zarnock.Game.Play;

namespace Zarnock.Game.Rewards;

/// <summary>Tokens of the running event burst out of the booster, and fly onto free cells.</summary>
public sealed class ExtraEventTokensBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    const float BurstRadius = 200;

    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] RegularEventCurrencyGenerator CurrencyGenerator { get; set; } = null!;

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Events.GetFirstCurrencyEvent() is not { EventName: var eventName } || Scene.FindFirst<BaseFieldController>() is not { } field) return false;
        var free = field.GetWordsControllers().SelectMany(BaseCurrencyGenerator.GetFreeCells).ToList();
        RandomSource.Shared.Shuffle(free);
        // Fewer free cells than Count give fewer tokens; with none the booster is used up without
        // a reveal.
        var cells = free.Take(Config.Count).ToList();
        // They lie there, unseen, and are saved before anything moves.
        foreach (var cell in cells) CurrencyGenerator.SpawnCurrencyOnCell(eventName, cell);
        ActivateBooster();
        UseBooster();
        SignalBus.TryFire(new LevelForceSaveSignal());
        if (cells.Count == 0) return true;

        await Reveal();
        var flights = new Sequence();
        foreach (var (i, token) in cells.Select(cell => cell.EventCurrency).OfType<CellEventCurrencyWidget>().Index())
        {
            // With four tokens and a Count of 4 they burst at 0, 90, 180 and 270 degrees, each 200
            // out; a lone token has no burst.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Config.Count);
            var burst = cells.Count > 1 ? new Vector2(cos, sin) * BurstRadius : default;
            _ = flights.Insert(0, BoosterFlights.Arc(m_linesContainer, Origin, token.Node, Config.Icon, Color.White, burst).Append(token.PlayRevealAnimation));
        }
        await Play(flights);
        return true;
    }
}
