using System.Text.Json;
using Engine.Content;
using Engine.Drawing;
using Game.Accounts.Facebook;
using Game.Levels;
using Game.Players;
using Game.Users;

namespace Game.Accounts.Friends;

/// <summary>A friend who plays too. The backend's list and the stored one go by the fields' names.</summary>
[Fields]
public sealed class FacebookFriend
{
    private const int MostFriends = 5000;

    [Field] private string name = "";
    [Field] private string id = "";
    [Field] private PublicProgress public_progression;

    private Task<Texture> picture;

    public FacebookFriend(string name, string id, int maximumUnlockedLevel) => (this.name, this.id, public_progression) = (name, id, new(maximumUnlockedLevel));

    private FacebookFriend() { }

    public string Name => name ?? "";
    public string ID => id ?? "";
    /// <summary>An empty record for who has published none.</summary>
    public PublicProgress PublicProgression => public_progression ??= new();

    /// <summary>The level where they stand, counted from 0. Whoever has won the last one stays there.</summary>
    public int Level => Math.Min(PublicProgression.MaximumUnlockedLevel, WorldLayoutService.Instance.WorldLayoutData.LastLevelNumber);

    /// <summary>
    /// An empty text is an empty list. Throws a <see cref="JsonException"/> for anything else that is no list; a friend who
    /// cannot be read is left out.
    /// </summary>
    public static List<FacebookFriend> ReadList(string json)
    {
        if (string.IsNullOrEmpty(json)) return [];
        using JsonDocument list = JsonDocument.Parse(json);
        if (list.RootElement.ValueKind != JsonValueKind.Array) throw new JsonException("Friends come as a list.");
        return [.. list.RootElement.EnumerateArray().Take(MostFriends).Select(TryRead).Where(static friend => friend != null)];
    }

    public static string WriteList(IEnumerable<FacebookFriend> friends) => $"[{string.Join(',', friends.Select(SavedForm.Write))}]";

    /// <summary>From the disk or the network, once; a stranger's outline where it cannot be had.</summary>
    public async Task<Texture> GetProfilePictureAsync()
    {
        picture ??= LoadPicture();
        Texture loaded = picture == null ? null : await picture;
        return loaded != null ? loaded : FacebookFriendsService.Instance.GetFallbackProfilePictureTexture();
    }

    /// <summary>The picture is fetched anew in the next run.</summary>
    public void UpdateData(FacebookFriend other)
    {
        (name, public_progression) = (other.name, other.public_progression);
        TextureLocalCache.DeleteTexture(ID);
    }

    private static FacebookFriend TryRead(JsonElement entry)
    {
        try
        {
            FacebookFriend friend = new();
            SavedForm.Read(entry.GetRawText(), friend);
            friend.name = PersonName.Cut(friend.name);
            return friend;
        }
        catch (JsonException fault)
        {
            Log.Warning($"A friend cannot be read and is left out: {fault.Message}");
            return null;
        }
    }

    /// <summary>Null when there is nobody to ask yet.</summary>
    private Task<Texture> LoadPicture()
    {
        if (TextureLocalCache.HasTexture(ID)) return TextureLocalCache.ReadTextureAsync(ID);
        FacebookFriendsService service = FacebookFriendsService.Instance;
        TaskCompletionSource<Texture> download = new();
        bool isSent = service.FacebookGraphApi.GetProfilePicture(ID, service.PictureSize, reply =>
        {
            if (reply.IsAnswer && reply.Texture != null) _ = TextureLocalCache.SaveTextureAsync(reply.Texture, ID);
            download.SetResult(reply.IsAnswer ? reply.Texture : null);
        });
        return isSent ? download.Task : null;
    }
}
