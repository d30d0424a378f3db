/*
 * Choices for the settings of NativeKeyboardConfig, whose Validate rejects values not declared
 * here; the first member of each is zero, and so what an unset field holds.
 */
namespace Halvane;

public enum KeyboardType { Default, ASCIICapable, NumbersAndPunctuation, URL, NumberPad, PhonePad, EmailAddress, DecimalPad, WebSearch }

public enum ReturnKeyType { Default, Go, Search, Send, Next, Previous, Done, Enter }

public enum AutoCapitalization { Default, None, Words, Sentences, AllCharacters }

public enum AutoCorrection { Default, Enabled, Disabled }

public enum SpellChecking { Default, Enabled, Disabled }

public enum AutofillHint
{
    None, Username, Password, NewPassword, OneTimeCode, EmailAddress, TelephoneNumber,
    Name, GivenName, FamilyName, PostalAddress, PostalCode, CreditCardNumber, URL,
}

public enum SmartFeatureMode { Default, Yes, No }

/// <summary>
/// Each flag is one bit, so they combine; a further flag must also join the mask in Validate.
/// </summary>
[Flags]
public enum AndroidImeFlags { None = 0, NoPersonalizedLearning = 1, ForceAscii = 2 }
