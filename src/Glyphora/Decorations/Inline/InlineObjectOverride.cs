namespace Halvane;

public sealed partial class InlineObjectOverride : InlineMediaOverride;
