using static Game.Accounts.Backend.VaultraResponse;

namespace Game.Accounts.Backend;

/// <summary>One attempt to add a login to the current account.</summary>
internal sealed class AccountLink(VaultraRequests requests, BackendSession session, Login login)
{
    public async Task<VaultraResponse<AccountLinkingResult>> RunAsync(SavedData local, LoginLinkConflictResolutionCallback conflictCallback)
    {
        LinkReply reply = await RequestAsync(forced: false);
        if (reply.Response.Result is not (AccountLinkingResult.Success or AccountLinkingResult.Conflict)) return reply.Response;
        session.NoteProvided(login, reply.RefreshToken);
        if (reply.Response.Success)
        {
            await session.CreateAsync(login);
            return reply.Response;
        }
        return await ConflictQuestion.Ask(answer => conflictCallback(local, reply.RemoteData, reply.LinkedProviders, answer)) switch
        {
            ResolveConflictResult.KeepLocal => await TakeLoginOverAsync(),
            ResolveConflictResult.KeepRemote => await SwitchToOwnerAsync(),
            _ => Failed(AccountLinkingResult.Failed, ConflictQuestion.Unresolved),
        };
    }

    private Task<LinkReply> RequestAsync(bool forced) => requests.RequestLinkLoginAsync(login.With(session.CredentialsOf(login)), forced);

    private async Task<VaultraResponse<AccountLinkingResult>> TakeLoginOverAsync()
    {
        LinkReply reply = await RequestAsync(forced: true);
        VaultraResponse<NewSessionResult> created = await session.CreateAsync(login);
        return created.Success ? reply.Response : Failed(AccountLinkingResult.Busy, created.Reason); // worth another try
    }

    private async Task<VaultraResponse<AccountLinkingResult>> SwitchToOwnerAsync() => (await session.CreateAsync(login)).Success
        ? Succeeded(AccountLinkingResult.Success)
        : Failed(AccountLinkingResult.Failed, "Was not able to login with the existing account!");
}
