/*
 * Writes who is playing into shared variables that other code can follow. ShowFacebook, ShowApple
 * and ShowLoggedOut set them for a change of login, while RestoreLastLogin sets them from the
 * stored session. ShowFacebook fills in what it knows at once and sends requests for token, name
 * and picture, whose replies complete the rest later. Initialize hooks into the loading of the
 * player's data, so that a load neither leaves the login type blank nor replaces the name of a
 * connected player.
 */
using System.Text.Json;
using Engine.Content;
using Engine.Drawing;
using Game.Accounts.Apple;
using Game.Accounts.Backend;
using Game.Accounts.Facebook;
using Game.Analytics.Events;
using Game.Persistence;
using Game.Players;
using Game.Users;
using Game.Variables;

namespace Game.Accounts.Sessions;

/// <summary>Fills the variables that say who plays: name, picture and kind of login. It keeps the last login for a start without a network.</summary>
public sealed class PlayerProfile : DataAsset
{
    private const string NoLogin = "no-login", PersistenceDomain = "Corvane_Caromia";
    private const int PictureSize = 256;

    [Field] private FacebookGraphAPIModule fbGraphAPI;
    [Field] private PlayerData playerData;
    [Field] private StringVariable profileName;
    [Field] private SpriteVariable profilePic;
    [Field] private TextureVariable profilePictureTexture2D;
    [Field] private StringVariable loginType;
    [Field] private StringVariable facebookId;
    [Field] private StringVariable facebookTokenForBusiness;
    [Field] private BoolVariable loggedIn;
    [Field] private BoolVariable allowThirdPartyLogin;
    [Field] private CachedSessionVariable cachedSession;
    [Field] private ExternalIdUpdateImplementation externalIdUpdated;

    public void Initialize()
    {
        // Marks that no login is known yet; RecallLoginType replaces only this value. Both
        // handlers below see only loads that come after this call.
        loginType.Value = NoLogin;
        playerData.OnLoad += RecallLoginType;
        playerData.OnLoad += KeepName;
    }

    public void ShowFacebook(string userId)
    {
        loginType.Value = LoginType.Facebook.ToRealm();
        facebookId.Value = userId;
        // With third-party login switched off, the player counts as logged out even though the ID
        // and login type are set.
        loggedIn.Value = allowThirdPartyLogin.Value;
        // Must be set before the name is asked for, because OnName builds its new session from
        // this one. The name in it is the one shown so far until that reply comes.
        cachedSession.Value = new(loggedIn.Value, userId, loginType.Value, userId, profileName.Value);
        fbGraphAPI.GetFBTokenForBusiness(userId, OnBusinessToken);
        fbGraphAPI.GetProfileName(userId, OnName);
        // A picture already on the device saves the request.
        if (TextureLocalCache.HasTexture(userId)) ShowCachedPicture(userId);
        else fbGraphAPI.GetProfilePicture(userId, PictureSize, reply => OnPicture(reply, userId));
    }

    public void ShowApple(Credential user)
    {
        loginType.Value = LoginType.Apple.ToRealm();
        // The first name only fills a name that is still at its initial value, so one that the
        // player already has is kept.
        if (!string.IsNullOrEmpty(user.FirstName) && profileName.Value == profileName.InitialValue) profileName.Value = user.FirstName;
        externalIdUpdated.QueueWithIdAndType(user.UserId, ExternalIdUpdateImplementation.Types.apple);
    }

    public void ShowLoggedOut()
    {
        // This also stops KeepName from putting the cached name back at the next load.
        loggedIn.Value = false;
        profileName.Value = profileName.InitialValue;
        profilePic.Value = profilePic.InitialValue;
        profilePictureTexture2D.Value = profilePictureTexture2D.InitialValue;
    }

    public void RestoreLastLogin()
    {
        if (ReadLastLogin() is not { } last) return;
        cachedSession.Value = last;
        loginType.Value = last.LoginType;
        facebookId.Value = last.UserId;
        loggedIn.Value = last.HasFBAccountLinked;
        // A last login without a linked account brings back its type and ID, but leaves name and
        // picture as they are.
        if (!loggedIn.Value) return;
        profileName.Value = last.DisplayName;
        ShowCachedPicture(last.PictureId);
    }

    /// <summary>The first session tells analytics how the player is connected, before the social network has started.</summary>
    private void RecallLoginType()
    {
        // A login that has already been shown wins over the stored one.
        if (loginType.Value == NoLogin && ReadLastLogin() is { } last) loginType.Value = last.LoginType;
    }

    /// <summary>The name is part of the save, and the cloud's may be from before the player connected.</summary>
    private void KeepName()
    {
        if (loggedIn.Value) profileName.Value = cachedSession.Value.DisplayName;
    }

    private CachedSession ReadLastLogin()
    {
        // Missing, empty and unreadable text all give null, which callers take as no last login.
        if (PersistenceService.Get<string>(cachedSession.Name, PersistenceDomain) is not { Length: > 0 } stored) return null;
        try
        {
            CachedSession last = new();
            SavedForm.Read(stored, last);
            return last;
        }
        catch (JsonException)
        {
            return null; // the next login writes it anew
        }
    }

    private void OnName(SocialResult reply)
    {
        if (!reply.IsAnswer) return;
        profileName.Value = PersonName.Cut(reply.ResultDictionary.GetString("name")) ?? "";
        CachedSession known = cachedSession.Value;
        // A new object is assigned, since a changed field in the old one would not pass through
        // the variable.
        cachedSession.Value = new(known.HasFBAccountLinked, known.UserId, known.LoginType, known.PictureId, profileName.Value);
        // The session is stored here and not in ShowFacebook, so what is written holds the name
        // from the reply.
        PersistenceService.Set(cachedSession.Name, SavedForm.Write(cachedSession.Value), PersistenceDomain);
    }

    private void OnBusinessToken(SocialResult reply)
    {
        // A reply without the token is dropped, and the variable keeps its value.
        if (!reply.IsAnswer || reply.ResultDictionary.GetString("token_for_business") is not { } token) return;
        facebookTokenForBusiness.Value = token;
        externalIdUpdated.QueueWithIdAndType(token, ExternalIdUpdateImplementation.Types.facebook_for_business);
    }

    private void OnPicture(SocialResult reply, string userId)
    {
        if (!reply.IsAnswer) return;
        ShowPicture(reply.Texture);
        _ = TextureLocalCache.SaveTextureAsync(reply.Texture, userId);
    }

    /// <summary>
    /// Callers don't wait for this; the old picture stays up until the file has been read.
    /// </summary>
    private async void ShowCachedPicture(string pictureId) => ShowPicture(await TextureLocalCache.ReadTextureAsync(pictureId));

    private void ShowPicture(Texture picture)
    {
        // Without a picture the present one stays. Otherwise both variables change together, one
        // with the texture and one with a sprite made from it.
        if (picture == null) return;
        profilePictureTexture2D.Value = picture;
        profilePic.Value = new(picture);
    }
}
