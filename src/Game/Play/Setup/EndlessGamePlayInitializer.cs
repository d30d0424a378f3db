/*
 * Sets up endless levels by the shared steps, counting mistakes only if the tutorial provider
 * wants a field counter. Init asks for that once, so later stages keep the answer.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Play;

public sealed class EndlessGamePlayInitializer : BaseGameplayInitializer
{
    [Inject] readonly EndlessTutorialProvider m_endlessTutorialProvider = null!;

    protected override ELevelMode LevelMode => ELevelMode.Endless;

    /// <summary>The very first level forgives everything.</summary>
    protected override EFieldCounterType GetFieldCounterType() =>
        m_endlessTutorialProvider.HasFieldCounter() ? EFieldCounterType.Mistakes : EFieldCounterType.None;
}
