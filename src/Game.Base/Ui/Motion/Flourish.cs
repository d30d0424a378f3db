using Zarnock.Engine.Motion;

namespace Zarnock.Game.Ui.Motion;

/// <summary>An animation that plays over a level by itself. The first key of a player who would rather play ends it, and counts as a key of the level.</summary>
public interface IFlourish
{
    /// <summary>Everything that it was to bring is there at once, or a few frames later.</summary>
    void Finish();
}

/// <summary>Movements that follow each other. Once somebody is in a hurry, each is at its end as soon as it begins.</summary>
public sealed class Flourish : IFlourish
{
    bool m_isHurried;

    /// <summary>Ends with the movement. Cancelling stops it where it is.</summary>
    public Task Play(Tween tween, CancellationToken token)
    {
        var played = tween.SetId(this).WaitAsync(token);
        if (m_isHurried) tween.Kill(complete: true);
        return played;
    }

    public Task Pause(float seconds, CancellationToken token) => Play(new Sequence().AppendPause(seconds), token);

    public void Finish()
    {
        m_isHurried = true;
        Tweens.Kill(this, complete: true);
    }
}
