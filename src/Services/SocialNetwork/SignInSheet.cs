/*
 * Lets the player pick a test account to sign in with. Ask opens the sheet and stores two
 * callbacks; Initialize fills the rows and chooses the first. Continue then hands on the chosen
 * account, while Fail and Cancel report a refusal.
 */
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Game.Accounts.Facebook;
using Game.Localization;
using Services.StandIns;

namespace Services.SocialNetwork;

/// <summary>Offers the first test accounts, one for each of its rows.</summary>
public sealed class SignInSheet : StandInSheet
{
    /// <summary>
    /// May hold at most as many rows as there are test accounts, since row i shows account i and a
    /// further one would throw.
    /// </summary>
    [Field] private SignInRow[] rows = [];
    [Field] private Label continueLabel;

    private Action<TestAccount> onChosen;
    private Action<SocialResult> onRefused;
    private TestAccount chosen;

    public static void Ask(Action<TestAccount> onChosen, Action<SocialResult> onRefused)
    {
        // The callbacks are set after Open returns, so Initialize must not use them.
        SignInSheet sheet = Open<SignInSheet>(nameof(SignInSheet));
        (sheet.onChosen, sheet.onRefused) = (onChosen, onRefused);
    }

    public void Continue() => Close(() => onChosen(chosen));
    /// <summary>
    /// Tells of an error, where Cancel sets Cancelled, so the caller can tell the two refusals
    /// apart.
    /// </summary>
    public void Fail() => Close(() => onRefused(new() { Error = "The test sign-in was made to fail." }));
    public override void Cancel() => Close(() => onRefused(new() { Cancelled = true }));

    protected override void Initialize()
    {
        base.Initialize();
        for (int i = 0; i < rows.Length; i++)
        {
            // The lambda would share the loop's own i, which ends at rows.Length: with 3 rows,
            // each press would choose place 3.
            int place = i;
            rows[i].Show(TestAccount.All[i], i + 1, () => Choose(place));
        }
        // Gives Continue an account even if no row is pressed.
        Choose(0);
    }

    private void Choose(int place)
    {
        chosen = TestAccount.All[place];
        // Goes through all rows, so the mark of the former choice is cleared too.
        for (int i = 0; i < rows.Length; i++) rows[i].ShowChosen(i == place);
        continueLabel.Text = new LocalizedKey("stand_in_sign_in_continue").FormatLocalized(chosen.Name);
    }
}

public sealed class SignInRow : Behaviour
{
    [Field] private Button button;
    [Field] private Image portrait;
    [Field] private Label person;
    [Field] private Label number;
    [Field] private SceneObject[] whileChosen = [];

    public void Show(TestAccount account, int ordinal, Action onPressed)
    {
        portrait.Sprite = Pictures.Get(account.Portrait);
        person.Text = account.Name;
        number.Text = new LocalizedKey("stand_in_sign_in_account").FormatLocalized(ordinal);
        // Adds a handler, so a second Show on the same row would run both actions on a press.
        button.OnClick.Add(onPressed);
    }

    public void ShowChosen(bool isChosen)
    {
        foreach (SceneObject mark in whileChosen) mark.SetActive(isChosen);
    }
}
