/*
 * Encrypts and decrypts byte arrays with AES in CBC mode. CreateAes derives both key and IV from
 * the pass and the salt, so a new random salt gives each encryption its own pair. The salt leads
 * the output, where Decrypt finds it again.
 */
using System.Security.Cryptography;

namespace Game.Persistence;

/// <summary>Encrypts a domain's file. The key comes from where the file belongs, so nothing secret lies in the program.</summary>
internal static class DomainCipher
{
    public const int SaltSize = 16;
    private const int KeySize = 16;
    private const int Iterations = 1000;

    /// <summary>The salt followed by the encrypted data.</summary>
    public static byte[] Encrypt(byte[] data, string pass) => Encrypt(data, pass, RandomNumberGenerator.GetBytes(SaltSize));

    internal static byte[] Encrypt(byte[] data, string pass, byte[] salt)
    {
        using Aes aes = CreateAes(pass, salt, out byte[] iv);
        return [.. salt, .. aes.EncryptCbc(data, iv)];
    }

    public static byte[] Decrypt(ReadOnlySpan<byte> encrypted, string pass)
    {
        if (encrypted.Length < SaltSize) throw new CryptographicException("The encrypted data is cut short.");
        using Aes aes = CreateAes(pass, encrypted[..SaltSize], out byte[] iv);
        return aes.DecryptCbc(encrypted[SaltSize..], iv);
    }

    private static Aes CreateAes(string pass, ReadOnlySpan<byte> salt, out byte[] iv)
    {
        ArgumentException.ThrowIfNullOrEmpty(pass);
        // One derivation gives 32 bytes, the first 16 for the key and the rest for the IV.
        // Changing the iterations, hash or split makes existing data unreadable.
        byte[] derived = Rfc2898DeriveBytes.Pbkdf2(pass, salt, Iterations, HashAlgorithmName.SHA1, 2 * KeySize);
        iv = derived[KeySize..];
        Aes aes = Aes.Create();
        aes.Key = derived[..KeySize];
        return aes;
    }
}
