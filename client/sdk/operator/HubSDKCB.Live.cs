using Engine;
using KZ;

static partial class HubSDKCB
{
    /// <summary>Takes the answers about live streams.</summary>
    public sealed class LiveSDKCallback() : JavaProxy(Sdk + nameof(LiveSDKCallback))
    {
        public void Success(string? message) => MainThreadManager.Run(() => Started(true, message));

        public void Fail(string? message) => MainThreadManager.Run(() => Started(false, message));

        public void OnRoomList(string? json) => MainThreadManager.Run(() => RoomList(true, json));

        public void OnRoomListFail(string? val) => MainThreadManager.Run(() => RoomList(false, val));

        public void OnChangeRoom(string? roomId, string? val) => MainThreadManager.Run(() => RoomChanged(true, roomId, val));

        public void OnChangeRoomFail(string? roomId, string? val) => MainThreadManager.Run(() => RoomChanged(false, roomId, val));

        public void OnChatResult(string? val) => MainThreadManager.Run(() => ChatSent(val));

        public void OnArtistList(string? val) => MainThreadManager.Run(() => ArtistList(true, val));

        public void OnArtistListFail(string? val) => MainThreadManager.Run(() => ArtistList(false, val));

        public void OnArtistChange(string? val) => MainThreadManager.Run(() =>
        {
            Log.Line($"live OnArtistChange  {val}");
            HubSDKCallback.LiveArtistChange?.Invoke(val);
        });

        public void OnArtistOffline(string? val) => MainThreadManager.Run(() =>
        {
            Log.Line($"live OnArtistOffline  {val}");
            HubSDKCallback.LiveArtistOffline?.Invoke(val);
        });

        public void OnLivePlayEnd(string? val) => MainThreadManager.Run(() =>
        {
            Log.Line($"live OnLivePlayEnd  {val}");
            HubSDKCallback.LivePlayeEnd?.Invoke(val);
        });

        public void OnLivePlayError(string? val) => MainThreadManager.Run(() =>
        {
            Log.Line($"live OnLivePlayError  {val}");
            HubSDKCallback.LivePlayError?.Invoke(val);
        });

        // The agent's messages contain the same answers.
        internal static void Started(bool ok, string? message)
        {
            Log.Line($"live doStart {(ok ? "Success" : "Fail")} {message}");
            HubSDKCallback.LiveDoStartCallback?.Invoke(ok, message);
        }

        internal static void RoomList(bool ok, string? text)
        {
            Log.Line($"live {(ok ? "OnRoomList success" : "OnRoomListFail Fail")} {text}");
            HubSDKCallback.LiveRoomListCallback?.Invoke(ok, text);
        }

        internal static void RoomChanged(bool ok, string? roomId, string? val)
        {
            Log.Line($"live {(ok ? "OnChangeRoom success" : "OnChangeRoomFail Fail")} {roomId}  {val}");
            HubSDKCallback.LiveChangeRoomCallback?.Invoke(ok, roomId, val);
        }

        internal static void ChatSent(string? val)
        {
            Log.Line($"live OnChatResult success {val}");
            HubSDKCallback.LiveSendChatResultCallback?.Invoke(true, val);
        }

        internal static void ArtistList(bool ok, string? val)
        {
            Log.Line($"live {(ok ? "OnArtistList success" : "OnArtistListFail ")} {val}");
            HubSDKCallback.LiveArtistListCallback?.Invoke(ok, val);
        }
    }
}
