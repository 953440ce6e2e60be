/*
 * The manager takes _E_CAM_LEVEL as its main camera and both other values as the battle camera.
 */
namespace KZ;

public enum KZCameraType { _E_CAM_NONE, _E_CAM_LEVEL, _E_CAM_BATTLE }
