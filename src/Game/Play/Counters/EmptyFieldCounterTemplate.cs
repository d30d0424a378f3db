/*
 * Builds a counter of zero size with nothing to draw, for levels without counting.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Play.Counters;

sealed class EmptyFieldCounterTemplate : Template<EmptyFieldCounter>
{
    protected override Node Build(EmptyFieldCounter counter) => new("No counter", rect: counter.m_areaTransform = UiRect.Box(0, 0)) { counter };
}
