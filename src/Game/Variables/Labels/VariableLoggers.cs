/*
 * Fixes the type arguments of the generic label logger for concrete variable types, with all
 * behaviour inherited.
 */
using Game.Core.Encryption;

namespace Game.Variables.Labels;

public class UIIntVariableLogger : UIVariableLogger<IntVariable, int>;

public class UILongVariableLogger : UIVariableLogger<LongVariable, long>;

public class UIFloatVariableLogger : UIVariableLogger<FloatVariable, float>;

public class UIStringVariableLogger : UIVariableLogger<StringVariable, string>;

/// <summary>
/// The value type is the holder, because EncryptedIntVariable derives from
/// Variable&lt;EncryptedInt&gt;, not Variable&lt;int&gt;.
/// </summary>
public class UIEncryptedIntVariableLogger : UIVariableLogger<EncryptedIntVariable, EncryptedInt>;

public class UIEncryptedLongVariableLogger : UIVariableLogger<EncryptedLongVariable, EncryptedLong>;
