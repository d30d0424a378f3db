namespace Halvane;

/// <summary>On which side of a text a decoration is drawn.</summary>
public enum RangeDecorationOrder { Behind, Above }
