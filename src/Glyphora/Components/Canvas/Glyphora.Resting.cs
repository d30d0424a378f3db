using Zarnock.Engine.Loop;

namespace Halvane;

partial class Glyphora
{
    /// <summary>Who scrolls to and fro has it back at once.</summary>
    const double SecondsToRest = 2;

    /// <summary>The texts that masks hide, each once, with since when at least.</summary>
    static readonly Queue<(Glyphora Text, double Since)> outOfSight = [];
    static bool isWatching;

    /// <summary>When the text was last seen or drawn; null while it isn't waiting to rest.</summary>
    double? awaySince;
    bool lacksMesh;

    private protected override void ReleaseMeshes()
    {
        foreach (var one in subMeshRenderers) one.ReleaseMesh();
        lacksMesh = true;
    }

    private protected override void OnWoken()
    {
        if (isClippedAway) NoteAway();
    }

    void NoteAway()
    {
        if (!isWatching) ProcessingStarted += RestOutOfSight;
        isWatching = true;
        var now = GameHost.Current.Time.RealNow;
        if (awaySince is null) outOfSight.Enqueue((this, now));
        awaySince = now;
    }

    static void RestOutOfSight()
    {
        var now = GameHost.Current.Time.RealNow;
        // The clock of another game begins anew.
        while (outOfSight.TryPeek(out var next) && (next.Since > now || next.Since + SecondsToRest <= now))
        {
            outOfSight.Dequeue();
            var text = next.Text;
            (var since, text.awaySince) = (text.awaySince, null);
            if (text.IsDestroyed || !text.isClippedAway || text.mask is not null) continue;
            if (since == next.Since) text.Rest();
            else text.NoteAway();
        }
    }
}
