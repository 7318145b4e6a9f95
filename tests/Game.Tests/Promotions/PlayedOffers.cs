using Engine.Content;
using Game.Economy;
using Game.Matches;
using Game.Promotions;
using Game.Promotions.Offers;
using Game.Tests.Map;
using Game.Variables;

namespace Game.Tests.Promotions;

/// <summary>Ways to meet the shipped offers in a <see cref="PlayedGame"/>, which begins on a Wednesday morning.</summary>
public static class PlayedOffers
{
    public static readonly TimeSpan UntilSaturday = TimeSpan.FromDays(3);

    public static long Coins => EconomyWrapper.GetProductAmountInWallet("coin");

    public static Offer Offer(string name) => PromoSystem.Instance.GetOffer(name);

    public static bool IsShown(string path) => PlayedGame.Find(path) != null;

    public static PlayedGame OnMapAt(int level, string folder = null, TimeSpan later = default)
    {
        PlayedGame game = new(folder);
        game.Host.StartedAt += later;
        game.StartAt(level).PlayToMap();
        game.PlayUntil(static () => EconomyWrapper.AreProductsRegistered);
        return game;
    }

    extension(PlayedGame game)
    {
        /// <summary>Moves the wall clock on, but not the timers of the screen.</summary>
        public void Skip(TimeSpan time)
        {
            game.Host.StartedAt += time;
            game.Play(0.1);
        }

        /// <summary>Presses an offer's price, and then a button of the test store.</summary>
        public void Pay(string button, string answer = "Buy")
        {
            game.PressWhenUsable(button);
            game.PressWhenUsable($"StoreSheet/{answer}");
        }

        public void SitDownAt(int level)
        {
            game.PressLevel(level);
            game.PlayOnFromCard();
        }

        public void PlayOnFromCard()
        {
            game.PressWhenUsable("LevelInfoPopup/Main");
            game.PlayToTurn();
        }

        /// <summary>Wins without a new star, for which the star road might take the place of the next level's card.</summary>
        public void WinAndGoOn()
        {
            string tour = Library.Get<StringVariable>("CurrentTourIdentifier").Value;
            PlayedMap.Player.ToursData.SetStars(tour, PlayedMap.Player.CurrentLevelVariable.Value, 3, keepMaximum: true);
            GameplayService.Instance.CurrentMatch.WinMatch();
            game.PressWhenUsable("WinPopup/Main");
        }

        public void OpenShop()
        {
            game.PressWhenUsable("ShopButton");
            game.PlayUntilUsable("ShopPopup/Back");
        }

        public void CloseShop()
        {
            game.Press("ShopPopup/Back");
            game.PlayUntilGone("ShopPopup");
        }
    }
}
