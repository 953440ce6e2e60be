/*
 * Turns the update service's answers into work for the comparison, as a chain of callbacks in
 * which each document has to be accepted before the next is requested. The version document
 * decides whether this client may go on, the server document fills the global server and notice
 * settings and names the indexes, and the last index to arrive starts the comparison. A failure
 * goes through _PushUpdateErrorEvent, which ends the run, and answers that come in after that are
 * dropped. Only index requests are repeated here; other failures need a new StartService.
 */
using System;
using System.Linq;
using Engine;
using Nimbo;
using static KZ.HotUpdater2Utils;

namespace KZ;

// Requests the version document, then the server document, then the indexes.
public sealed partial class HotUpdater2
{
    /// <summary>
    /// StartService calls this after it has created a fresh run and prepared the device. The state
    /// goes back to _START, which keeps MaySave false until the server document has been accepted.
    /// </summary>
    void _RequestVersionInfo()
    {
        currentState = WorkingState._START;
        NimboUtil.InitSelfSignedVerifyCert();
        string url = GetVersionInfoURL(0);
        Log.Line($"_RequestVersionInfo=========>>>>{Http.Shown(url)}");
        Request(url, GetVersionInfoURL(1), OnVersionDocument, OnUnreachable);
    }

    /// <summary>
    /// Validity is checked before the version, so a malformed document ends in an error and not in
    /// a request to install a new client.
    /// </summary>
    void OnVersionDocument(NimboHttpRequester request)
    {
        Log.Line(request.responseText);
        var document = Read<HUResponseVersion>(request.responseText);
        if (document is null || !document.IsVersionInfoValid()) _PushUpdateErrorEvent("Version Index Error", ServiceFault);
        else if (document.IsVersionCheckPass(KZBuildVersion.defaultInternalVersion, out string page, out string store))
            RequestServerDocument();
        else AskForNewClient(page, store);
    }

    /// <summary>
    /// Stops without an error: no further request is made and the state stays _START. The flag is
    /// set again because an earlier attempt may have cleared it.
    /// </summary>
    void AskForNewClient(string page, string store)
    {
        IsBlockedByMinVersion = true;
        KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_OPEN_ONE, new() { strParam1 = "UI_CLIENT_NEW_BIN_TIP", cbParam1 = Leave });

        void Leave()
        {
            if (!HotUpdateMarket.TryJumpMarket(store)) Application.OpenAddress(page);
            Application.Quit();
        }
    }

    void RequestServerDocument()
    {
        string url = GetResourceInfoURL(0);
        Report("GetServerListEvent", "Begin", url);
        Request(url, GetResourceInfoURL(1), OnServerDocument, OnUnreachable);
    }

    /// <summary>
    /// Both documents are parsed before Apply runs, so an unreadable one changes no global setting.
    /// When the servers are closed, no error is pushed, but no index is requested either and the
    /// state stays _START.
    /// </summary>
    void OnServerDocument(NimboHttpRequester request)
    {
        Log.Line(request.responseText);
        var document = Read<HUResponseServerInfo>(request.responseText);
        var resources = Read<HUResponseResource>(document?.resourceInfo);
        // A missing resource document means that there is nothing to download; an unreadable one is an error.
        bool isReadable = document is not null && (resources is not null || string.IsNullOrEmpty(document.resourceInfo));
        string? error = isReadable ? Apply(document!, request.HttpUrl) : "Server Document Error";
        if (error is not null) _PushUpdateErrorEvent(error, ServiceFault);
        else if (KZNetWorkContext.IsOpenServer)
        {
            // Together with the new state this makes MaySave true, so without a resource document
            // the updater can count as settled at once.
            IsBlockedByMinVersion = false;
            currentState = WorkingState._DOWNLOADING;
            if (resources is not null) CheckResources(resources, request.GetCurReqUrl());
        }
    }

    /// <summary>Applies the parts of the server document in order. Returns the text of the first error, or null.</summary>
    static string? Apply(HUResponseServerInfo document, string url)
    {
        // Parts applied before an error stay applied. A missing server list is tolerated as long
        // as an earlier one left servers to choose from.
        Report("ResReqEvent", "Begin", url);
        if (Read<HUResponseServerList>(document.serverListInfo) is { } servers) RefreshServerList(servers);
        if (ServerListInstance.CurrentServerList.Count == 0)
        {
            const string NoServer = "no available server";
            Log.Error($"_OnResponseServerList -- {NoServer}");
            Report("GetServerListEvent", "Error", url, "-1", NoServer);
            return NoServer;
        }
        Report("GetServerListEvent", "Success", url);

        // This part and the login notice are mandatory and need status 200. The later parts are
        // optional: if one can't be read, its setting keeps its previous value.
        if (Read<HUResponseChannelReviewInfo>(document.channelReviewInfo) is not { status: 200 } review)
            return "ChannelReview Index Error";
        KZNetWorkContext.IsChannelReview = review.open == 1;
        if (Read<HUResponseLoginNotice>(document.loginNoticeInfo) is not { status: 200 } notice) return "RspNotice Index Error";
        KZNetWorkContext.ServerNotice = notice.tip;
        KZNetWorkContext.IsOpenServer = notice.success == 1;

        if (Read<HUResponseOperationAnnouncement>(document.announcementInfo) is { } operation)
            KZNetWorkContext.operationAnnouncementList = operation.notices;
        if (Read<HUResponseGameAnnouncement>(document.gameAnnouncement) is { } game) KZNetWorkContext.gameAnnouncementList = game.notices;
        if (Read<HUResponseShareSetting>(document.shareSettings) is { } share) KZNetWorkContext.shareChannels = share.EnabledChannels();
        if (Read<HUResponseWhiteSwitch>(document.enableForceLoginInfo) is { status: 200 } white)
            KZNetWorkContext.IsEnableForceLogin = white.open == 1;
        return null;
    }

    /// <summary>Replaces the server list, unless the new one has no server with a login address.</summary>
    static void RefreshServerList(HUResponseServerList list)
    {
        // The pattern also drops null entries, which is why the loop below can use each server
        // without a check.
        if (list.serverGroup?.FindAll(static server => server is { loginServer.Length: > 0 }) is not { Count: > 0 } servers) return;
        ServerListInstance.ClearList();
        foreach (var server in servers) ServerListInstance.AddServerConfig(server!.ToConfig());
    }

    void CheckResources(HUResponseResource resources, string documentUrl)
    {
        if (resources.GetLastestRes(resourceEnvType) is { } latest)
        {
            // Semicolons separate indexes and a bar separates an address from its backup:
            // "a|b;c;a|b" gives two requests, a with backup b, and c without one. Distinct keeps
            // the same index from being compared twice.
            foreach (string location in latest.url.Split(';', StringSplitOptions.RemoveEmptyEntries).Distinct())
            {
                _run.Outstanding++;
                string[] addresses = location.Split('|');
                Request(addresses[0], addresses.ElementAtOrDefault(1), OnIndex, _OnDownloadGrossFailed);
            }
            // OnAllDone reports success only if this is above 0.
            gameUpdateAssetBeginTime = Utils.GetTimeStamp();
            Report("UpdateAssetEvent", "Begin", documentUrl);
            Report("ResDecEvent", "Begin");
        }
        Report("ResReqEvent", "Success", documentUrl);
    }

    /// <summary>
    /// Three indexes take Outstanding from 3 to 0, and the last one starts the comparison. An
    /// unreadable index isn't subtracted, so the comparison waits for its retry.
    /// </summary>
    void OnIndex(NimboHttpRequester request)
    {
        if (Read<NimboGross>(request.responseText) is { } index)
        {
            _run.Indexes.Add(index);
            if (--_run.Outstanding == 0) StartComparison();
            return;
        }
        string error = $"error gross {Http.Shown(request.GetCurReqUrl())}";
        Log.Error(error);
        RetryIndex(request, error);
    }

    void _OnDownloadGrossFailed(NimboHttpRequester request) => RetryIndex(request, request.ErrorString);

    /// <summary>
    /// Outstanding stays unchanged, because the new request takes the failed one's place. The count
    /// is handed on: with a limit of 3, requests counted 0, 1 and 2 are repeated, and the failure
    /// of the one counted 3 ends the whole run, even if other indexes have arrived.
    /// </summary>
    void RetryIndex(NimboHttpRequester failed, string error)
    {
        Log.Error($"-HotUpdater2- error url _OnDownloadGrossFailed {Http.Shown(failed.HttpUrl)}");
        if (failed.RetryCount < HotUpdater2Config.CONST_HTTP_REQUEST_RETRY_COUNT)
        {
            Request(failed.HttpUrl, null, OnIndex, _OnDownloadGrossFailed).RetryCount = failed.RetryCount + 1;
            return;
        }
        Report("ResReqEvent", "Error", failed.HttpUrl, error, error);
        _PushUpdateErrorEvent(IndexFailed, NoIndex);
    }

    void OnUnreachable(NimboHttpRequester request)
    {
        // The order matters: an untrusted connection is reported as such whatever its status.
        // Without a current request or a positive status, the player is told that there is no
        // connection.
        string sentence = request.CurrentRequest switch
        {
            { IsUntrusted: true } => NotSecure,
            { Status: > 0 } => ServiceFault,
            _ => NoConnection,
        };
        _PushUpdateErrorEvent(request.ErrorString is { Length: > 0 } error ? error : "ConnectFailure", sentence);
    }

    /// <summary>
    /// Captures the run that is current now, since a retry replaces _run. An answer is thus checked
    /// against the attempt that asked for it and can't alter the counters of a newer one.
    /// </summary>
    NimboHttpRequester Request(string url, string? backupUrl, Action<NimboHttpRequester> answered, Action<NimboHttpRequester> failed)
    {
        var run = _run;
        var request = NimboHttpRequester.CreateHttpRequest(
            url, ended => Deliver(answered, ended), ended => Deliver(failed, ended), backupUrl: backupUrl);
        request.SecureOnly = true;
        return request;

        void Deliver(Action<NimboHttpRequester> handler, NimboHttpRequester ended)
        {
            if (!run.IsOver) handler(ended);
        }
    }

    /// <summary>
    /// Callers treat null as a missing or unreadable document and decide for themselves whether
    /// that is an error.
    /// </summary>
    static T? Read<T>(string? text) where T : class => NimboUtil.DeserializeObject<T>(text);
}
