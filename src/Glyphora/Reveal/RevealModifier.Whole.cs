namespace Halvane;

// Of a long text, only the part around the view is laid out. The frontier counts from the start of the text all the same.
partial class RevealModifier
{
    WholeReveal? whole;

    /// <summary>What <see cref="whole"/> was counted for.</summary>
    (int Parsed, int Lines, TextUnit Unit, bool PerRange) wholeKey;

    /// <summary>Where the part that was drawn last begins, and in which text.</summary>
    (int Place, int Revision) drawnPart;

    /// <summary>Null for a text that is laid out as a whole.</summary>
    WholeReveal? Whole
    {
        get
        {
            if (Owner?.AttributeParser is not { WholeDocument: { } document } parser)
            {
                if (Owner?.IsMeasuring != true) ReleaseWhole();
                return null;
            }
            // Another text was set, and not read yet.
            if (document != Owner.Document) return whole;
            var key = (parser.ParseGeneration, document.LinesRevision, unit, perRange);
            if (whole is not null && key == wholeKey) return whole;
            wholeKey = key;
            whole ??= new();
            whole.Follow(parser, parser.FindInWhole(this, (text, parameters) => new WholeReveal.Range(
                text, perRange ? Param.Unit.CascadeFrom(this, parameters) : unit, parameters)), perRange);
            return whole;
        }
    }

    /// <summary>Also a range that is out of view may have something to hide.</summary>
    bool IsClippingOutOfView
    {
        get
        {
            if (Whole is not { } all) return false;
            foreach (ref readonly var range in all.Ranges)
                if (VisibleUnits(ResolveFront(Param.Front.CascadeFrom(this, range.Parameters), range.Total)) <= range.Last) return true;
            return false;
        }
    }

    void ReleaseWhole()
    {
        whole?.Return();
        whole = null;
    }

    /// <summary>What comes or goes does so where it is, while the text is scrolled.</summary>
    void FollowPart(WholeReveal all)
    {
        var part = (Place: Owner!.AttributeParser!.ToWhole(0), all.Revision);
        if (part.Revision == drawnPart.Revision && part.Place != drawnPart.Place) animations.Move(drawnPart.Place - part.Place);
        drawnPart = part;
    }
}
